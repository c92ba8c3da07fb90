#include "LoginAndRegister.h"

#include "Endpoints.h"
#include "FileUtil.h"

#include <QJsonDocument>
#include <kit/Base64.h>
#include <kit/Bundle.h>
#include <kit/JsonText.h>
#include <kit/NotificationCenter.h>
#include <kit/Reachability.h>
#include <kit/UserDefaults.h>

namespace {

using FileUtil::getUserInfo;

// Differs on purpose from the credential's test: any status but none and "NO" names the official account.
bool namesOfficialAccount()
{
    const QString status = getUserInfo("LOGINSTATUS");
    return !status.isNull() && status != u"NO";
}

// The text of the "ContextDTO" object exactly as the service wrote it, up to its first closing brace.
QString credentialIn(const QString &reply)
{
    const QString mark = QStringLiteral("\"ContextDTO\":");
    const qsizetype at = reply.indexOf(mark);
    const qsizetype end = at < 0 ? -1 : reply.indexOf(u'}', at);
    if (end < 0) return QStringLiteral("");
    const qsizetype start = at + mark.size();
    return BASE64::base64Encode(reply.mid(start, end - start + 1).toUtf8());
}

} // namespace

LoginAndRegister *LoginAndRegister::sharedLoginAndRegister()
{
    static LoginAndRegister session;
    return &session;
}

LoginAndRegister::LoginAndRegister() { UserDefaults::standard().keepInMemory(QStringLiteral("Appliction")); }

QString LoginAndRegister::getBase64CodedHttpAuthenticationHeader() const
{
    return credentialIn(getUserInfo(isUserOfficialLogin() ? "ApplicationContext" : "AnonApplicationContext"));
}

QString LoginAndRegister::getSessionId() const
{
    const QByteArray context = BASE64::base64Decode(getBase64CodedHttpAuthenticationHeader());
    const QJsonValue id = QJsonDocument::fromJson(context).object().value(QStringLiteral("SessionID"));
    return id.isString() ? id.toString() : QString();
}

QString LoginAndRegister::getUserID() const
{
    const QString id = getUserInfo(namesOfficialAccount() ? "LOGINUSERID" : "ANONYMOUSUSERNAME");
    return id.isNull() && FileUtil::getUserInfoDic().isEmpty() ? QStringLiteral("") : id;
}

QString LoginAndRegister::getUserAccount() const
{
    return getUserInfo(namesOfficialAccount() ? "USERNAME" : "ANONYMOUSUSERACCOUNT");
}

bool LoginAndRegister::isUserLogin() const
{
    return isUserOfficialLogin() || getUserInfo("ANONYMOUSLOGINSTATUS") == u"YES";
}

bool LoginAndRegister::isUserOfficialLogin() const { return getUserInfo("LOGINSTATUS") == u"YES"; }

QVariantMap LoginAndRegister::loginGetUserInformation() const { return FileUtil::getUserInfoDic(); }

bool LoginAndRegister::keepOfficialLogin(const QString &account, const QString &password,
                                         const LoginLibraryReply &reply)
{
    m_officialLoginResult = reply.text;
    return keep({{QStringLiteral("USERNAME"), account},
                 {QStringLiteral("LOGINSTATUS"), QStringLiteral("YES")},
                 {QStringLiteral("LOGINUSERID"), reply.loginUserId()},
                 {QStringLiteral("PASSWORD"), password},
                 {QStringLiteral("ApplicationContext"), reply.text}});
}

bool LoginAndRegister::endOfficialLogin(bool forgetAccount)
{
    QVariantMap changes{{QStringLiteral("LOGINSTATUS"), QStringLiteral("NO")}};
    if (forgetAccount)
        for (const char *key : {"USERNAME", "PASSWORD"})
            changes.insert(QLatin1String(key), QStringLiteral(""));
    if (!keep(changes)) return false;
    m_officialLoginResult.clear();
    registerWhenAlone();
    return true;
}

bool LoginAndRegister::keep(const QVariantMap &changes)
{
    const bool kept = FileUtil::changeUserInfo(changes);
    sessionChanged();
    return kept;
}

void LoginAndRegister::sessionChanged()
{
    UserDefaults &defaults = UserDefaults::standard();
    defaults.set(QStringLiteral("userId"), getUserID());
    defaults.set(QStringLiteral("Appliction"), getBase64CodedHttpAuthenticationHeader());
}

void LoginAndRegister::announceLogin(QObject *sender, const LoginLibraryReply &reply, const QString &account,
                                     bool anonymous)
{
    QVariantMap info = reply.json.toVariantMap();
    info.insert(QStringLiteral("UserAccount"), account);
    info.insert(QStringLiteral("AccountType"), anonymous ? QStringLiteral("1") : QStringLiteral("0"));
    info.insert(QStringLiteral("CurrentNetStatus"),
                Reachability::instance().text(Endpoints::host(QStringLiteral("login"))));
    NotificationCenter::instance().post(QStringLiteral("ZVLoginIn"), QVariant::fromValue(sender), info);
}

QString LoginAndRegister::loginBody(const QString &account, const QString &password, bool anonymous)
{
    return JsonText::filled(
        QStringLiteral(R"({"dto":{"Account":"%@","Password":"%@","AppId":"%@","AccountType":"%@"}})"),
        {account, password, Bundle::infoText(QStringLiteral("APPID")),
         anonymous ? QStringLiteral("1") : QStringLiteral("0")});
}

void LoginAndRegister::customFaceStyle(int style)
{
    m_faceStyle = style >= 0 && style <= 4 ? style : 0;
    m_customFace = false;
}

QString LoginAndRegister::faceStyleSuffix() const
{
    if (m_customFace) return QStringLiteral("custom");
    switch (m_faceStyle) {
    case 1:
        return QStringLiteral("red");
    case 2:
        return QStringLiteral("green");
    case 4:
        return QStringLiteral("black");
    default:
        return QStringLiteral("blue");
    }
}

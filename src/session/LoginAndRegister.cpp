#include "LoginAndRegister.h"

#include "Endpoints.h"
#include "FileUtil.h"
#include "PushUserSwitch.h"

#include <QJsonDocument>
#include <kit/Base64.h>
#include <kit/Bundle.h>
#include <kit/JsonText.h>
#include <kit/NotificationCenter.h>
#include <kit/Reachability.h>
#include <kit/UserDefaults.h>

namespace {

bool isYes(const QVariant &value) { return value.toString() == u"YES"; }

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

QVariant textOrNothing(const QVariantMap &record, const char *key)
{
    return record.value(QLatin1String(key));
}

} // namespace

LoginAndRegister *LoginAndRegister::sharedLoginAndRegister()
{
    static LoginAndRegister session;
    return &session;
}

LoginAndRegister::LoginAndRegister()
{
    UserDefaults::standard().keepInMemory(QStringLiteral("Appliction"));
    connect(&Reachability::instance(), &Reachability::returned, this, [this](const QString &host) {
        if (host == Endpoints::host(QStringLiteral("login"))) networkReturned();
    });
}

QString LoginAndRegister::getBase64CodedHttpAuthenticationHeader() const
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const char *key =
        isYes(record.value(QStringLiteral("LOGINSTATUS"))) ? "ApplicationContext" : "AnonApplicationContext";
    return credentialIn(textOrNothing(record, key).toString());
}

void LoginAndRegister::whenCredentialIsReady(QObject *context, std::function<void(const QString &)> ready)
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const bool official = isYes(record.value(QStringLiteral("LOGINSTATUS")));
    const bool missing = !official && textOrNothing(record, "AnonApplicationContext").toString().isEmpty() &&
                         !textOrNothing(record, "ANONYMOUSUSERACCOUNT").toString().isEmpty() &&
                         !textOrNothing(record, "ANONYMOUSPASSWORD").toString().isEmpty();
    if (!m_stepRuns && !missing) return ready(getBase64CodedHttpAuthenticationHeader());
    m_waiting.append(
        {context, [this, ready = std::move(ready)] { ready(getBase64CodedHttpAuthenticationHeader()); }});
    if (m_stepRuns) return;
    inTurn([this, record](Done done) { anonymousLogin(record, true, true, std::move(done)); });
}

QString LoginAndRegister::getSessionId() const
{
    const QByteArray context = BASE64::base64Decode(getBase64CodedHttpAuthenticationHeader());
    const QJsonValue id = QJsonDocument::fromJson(context).object().value(QStringLiteral("SessionID"));
    return id.isString() ? id.toString() : QString();
}

QString LoginAndRegister::getUserID() const
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    if (record.isEmpty()) return QStringLiteral("");
    const QString status = textOrNothing(record, "LOGINSTATUS").toString();
    const bool anonymous = !record.contains(QStringLiteral("LOGINSTATUS")) || status == u"NO";
    return textOrNothing(record, anonymous ? "ANONYMOUSUSERNAME" : "LOGINUSERID").toString();
}

QString LoginAndRegister::getUserAccount() const
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const QString status = textOrNothing(record, "LOGINSTATUS").toString();
    const bool anonymous = !record.contains(QStringLiteral("LOGINSTATUS")) || status == u"NO";
    return textOrNothing(record, anonymous ? "ANONYMOUSUSERACCOUNT" : "USERNAME").toString();
}

bool LoginAndRegister::isUserLogin() const
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    return isYes(textOrNothing(record, "LOGINSTATUS")) ||
           isYes(textOrNothing(record, "ANONYMOUSLOGINSTATUS"));
}

bool LoginAndRegister::isUserOfficialLogin() const
{
    return isYes(textOrNothing(FileUtil::getUserInfoDic(), "LOGINSTATUS"));
}

QVariantMap LoginAndRegister::loginGetUserInformation() const { return FileUtil::getUserInfoDic(); }

bool LoginAndRegister::keepOfficialLogin(const QString &account, const QString &password,
                                         const LoginLibraryReply &reply)
{
    m_officialLoginResult = reply.text;
    const bool kept = FileUtil::changeUserInfo({{QStringLiteral("USERNAME"), account},
                                                {QStringLiteral("LOGINSTATUS"), QStringLiteral("YES")},
                                                {QStringLiteral("LOGINUSERID"), reply.loginUserId()},
                                                {QStringLiteral("PASSWORD"), password},
                                                {QStringLiteral("ApplicationContext"), reply.text}});
    sessionChanged();
    return kept;
}

bool LoginAndRegister::endOfficialLogin(bool forgetAccount)
{
    QVariantMap changes{{QStringLiteral("LOGINSTATUS"), QStringLiteral("NO")}};
    if (forgetAccount)
        for (const char *key : {"USERNAME", "PASSWORD"})
            changes.insert(QLatin1String(key), QStringLiteral(""));
    const bool kept = FileUtil::changeUserInfo(changes);
    m_officialLoginResult.clear();
    sessionChanged();
    const QVariantMap record = FileUtil::getUserInfoDic();
    if (textOrNothing(record, "ANONYMOUSUSERACCOUNT").toString().isEmpty())
        inTurn([this](Done done) { anonymousRegister(true, std::move(done)); },
               [this](bool registered) {
                   if (registered) PushUserSwitch::switchTo(getUserID(), PushUserSwitch::Caller::SilentLogin);
               });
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

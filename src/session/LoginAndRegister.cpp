#include "LoginAndRegister.h"

#include "Endpoints.h"
#include "FileUtil.h"
#include "PushChannel.h"
#include "SessionNames.h"

#include <QJsonDocument>
#include <kit/NotificationCenter.h>
#include <kit/network/HttpClient.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Base64.h>
#include <kit/text/JsonText.h>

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
    const QString mark = u"\"ContextDTO\":"_s;
    const qsizetype at = reply.indexOf(mark);
    const qsizetype end = at < 0 ? -1 : reply.indexOf(u'}', at);
    if (end < 0) return u""_s;
    const qsizetype start = at + mark.size();
    return BASE64::base64Encode(reply.mid(start, end - start + 1).toUtf8());
}

} // namespace

LoginAndRegister *LoginAndRegister::sharedLoginAndRegister()
{
    static LoginAndRegister session;
    return &session;
}

LoginAndRegister::LoginAndRegister() { UserDefaults::standard().keepInMemory(DefaultsKeys::credential); }

QString LoginAndRegister::getBase64CodedHttpAuthenticationHeader() const
{
    if (m_keyIsLate) return u""_s;
    return credentialIn(getUserInfo(isUserOfficialLogin() ? "ApplicationContext" : "AnonApplicationContext"));
}

bool LoginAndRegister::isRefused() const
{
    return m_refused && isUserOfficialLogin() && m_refused == presentLogin();
}

// Another text after each login, and when the reader has changed his password here.
QString LoginAndRegister::presentLogin() const
{
    return getBase64CodedHttpAuthenticationHeader() + u' ' + getUserInfo("PASSWORD");
}

QString LoginAndRegister::expiredWords() const
{
    return isRefused() ? u"登录已过期，请重新登录"_s : u"登录已过期，请再试一次"_s;
}

QString LoginAndRegister::getSessionId() const
{
    const QByteArray context = BASE64::base64Decode(getBase64CodedHttpAuthenticationHeader());
    const QJsonValue id = QJsonDocument::fromJson(context).object().value(u"SessionID"_s);
    return id.isString() ? id.toString() : QString();
}

QString LoginAndRegister::getUserID() const
{
    const QString id = getUserInfo(namesOfficialAccount() ? "LOGINUSERID" : "ANONYMOUSUSERNAME");
    return id.isNull() && FileUtil::getUserInfoDic().isEmpty() ? u""_s : id;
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
    const QString former = isUserOfficialLogin() ? getUserInfo("LOGINUSERID") : QString();
    m_officialLoginResult = reply.text;
    const bool kept = changeUser({{u"USERNAME"_s, account},
                                  {u"LOGINSTATUS"_s, u"YES"_s},
                                  {u"LOGINUSERID"_s, reply.loginUserId()},
                                  {u"PASSWORD"_s, password},
                                  {u"ApplicationContext"_s, reply.text}});
    if (!kept || former.isEmpty() || former == reply.loginUserId()) return kept;
    endNotificationsOf(former);
    NotificationCenter::instance().post(Notifications::loginOut);
    return true;
}

void LoginAndRegister::endNotificationsOf(const QString &userId)
{
    if (m_push) m_push->RemoveTokenAppId(Bundle::infoText(Bundle::appId), userId);
}

bool LoginAndRegister::endOfficialLogin(bool forgetAccount)
{
    QVariantMap changes{{u"LOGINSTATUS"_s, u"NO"_s}};
    if (forgetAccount)
        for (const char *key : {"USERNAME", "PASSWORD"}) changes.insert(QLatin1String(key), u""_s);
    if (!changeUser(changes)) return false;
    m_officialLoginResult.clear();
    endNotificationsOf(getUserInfo("LOGINUSERID"));
    registerWhenAlone();
    return true;
}

// On a new phone calls wait for the first user, whoever that will be.
bool LoginAndRegister::changeUser(const QVariantMap &changes)
{
    const QString former = getUserID();
    const bool kept = keep(changes);
    if (!former.isEmpty() && getUserID() != former) HttpClient::instance().userHasChanged();
    return kept;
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
    defaults.set(DefaultsKeys::userId, getUserID());
    defaults.set(DefaultsKeys::credential, getBase64CodedHttpAuthenticationHeader());
}

void LoginAndRegister::announceLogin(QObject *sender, const LoginLibraryReply &reply, const QString &account,
                                     bool anonymous)
{
    QVariantMap info = reply.json.toVariantMap();
    info.insert(u"UserAccount"_s, account);
    info.insert(u"AccountType"_s, anonymous ? u"1"_s : u"0"_s);
    info.insert(u"CurrentNetStatus"_s, Reachability::instance().text(Endpoints::host(u"login"_s)));
    NotificationCenter::instance().post(Notifications::loginIn, QVariant::fromValue(sender), info);
}

QString LoginAndRegister::loginBody(const QString &account, const QString &password, bool anonymous)
{
    return JsonText::filled(
        uR"({"dto":{"Account":"%@","Password":"%@","AppId":"%@","AccountType":"%@"}})"_s,
        {account, password, Bundle::infoText(Bundle::appId), anonymous ? u"1"_s : u"0"_s});
}

void LoginAndRegister::customFaceStyle(int style)
{
    m_faceStyle = style >= 0 && style <= 4 ? style : 0;
    m_customFace = false;
}

QString LoginAndRegister::faceStyleSuffix() const
{
    if (m_customFace) return u"custom"_s;
    switch (m_faceStyle) {
    case 1:
        return u"red"_s;
    case 2:
        return u"green"_s;
    case 4:
        return u"black"_s;
    default:
        return u"blue"_s;
    }
}

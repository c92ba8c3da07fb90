#include "MessageCenterStart.h"

#include "FileUtil.h"
#include "LARDelegate.h"
#include "LoginAndRegister.h"
#include "SilentLogin.h"

#include <kit/Alert.h>
#include <kit/Bundle.h>
#include <kit/JsonText.h>
#include <kit/Values.h>

namespace {

LoginAndRegister *session() { return LoginAndRegister::sharedLoginAndRegister(); }

QString appId() { return Bundle::infoText(QStringLiteral("APPID")); }

// Account events carry a name and a password: only those of the platform itself count.
bool isFromPlatform(const PushChannel::Message &message)
{
    return (message.fromuid.isEmpty() && !message.hasUnreadableSender) || message.fromuid == u"0";
}

// There is a login record, and nobody is logged in officially.
bool mayLogIn()
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const QVariant status = record.value(QStringLiteral("LOGINSTATUS"));
    return !record.isEmpty() && (!status.isValid() || status.toString() == u"NO");
}

// What the reader is told of an event; nothing when it is none to follow.
QString newsOf(const QJsonObject &event, bool fromLoginScreen)
{
    const QString code = Values::text(event.value(QStringLiteral("Code")));
    const QJsonValue registered = event.value(QStringLiteral("IsRegistered"));
    const bool isNew = fromLoginScreen ? !registered.isUndefined() : Values::text(registered) == u"0";
    if (code == u"User_Reg" && isNew) return QStringLiteral("注册成功");
    return code == u"User_UpPwd" ? QStringLiteral("密码重设成功") : QString();
}

void accountEvent(const PushChannel::Message &message, bool fromLoginScreen)
{
    if (!isFromPlatform(message)) return qWarning("an account event that names a user was ignored");
    const QJsonObject event = message.document().toObject();
    const QString news = newsOf(event, fromLoginScreen);
    const QString account = Values::text(event.value(QStringLiteral("Account")));
    if (news.isEmpty() || account.isEmpty() || !mayLogIn()) return;
    using SilentLogin::Cause;
    SilentLogin::autoLogin(fromLoginScreen ? Cause::AccountPushAtLoginScreen : Cause::AccountPush, account,
                           Values::text(event.value(QStringLiteral("Pwd"))));
    if (!fromLoginScreen) Alert::show(QStringLiteral("温馨提示"), news, {QStringLiteral("知道了")});
}

void businessMessage(const PushChannel::Message &message, bool fromLoginScreen)
{
    QVariantMap handed{{QStringLiteral("MSGTYPE"), message.msgtype},
                       {QStringLiteral("MSG"), message.msg.toUtf8()}};
    if (!fromLoginScreen) {
        handed.insert(QStringLiteral("ProductType"), message.productType);
        handed.insert(QStringLiteral("ProductSecondType"), message.productSecondType);
    }
    if (session()->delegate()) session()->delegate()->getMessageFromSocketWithMessage(handed);
}

} // namespace

MessageCenterStart::MessageCenterStart(QObject *parent) : QObject(parent)
{
    connect(session(), &LoginAndRegister::messageCenterWanted, this, &MessageCenterStart::startConComponent);
}

void MessageCenterStart::startConComponent(const QString &userId, bool fromLoginScreen)
{
    PushChannel *channel = session()->pushChannel();
    const QVariantMap configuration = FileUtil::getConfigInfo();
    if (!channel || configuration.isEmpty()) return;
    const int result =
        channel->StartwithServer(FileUtil::getURLAddressByKey(QStringLiteral("CONADDRESS")),
                                 configuration.value(QStringLiteral("CONPORT")).toString(), userId, appId());
    session()->setMessageCenterStartResult(result);
    channel->SetAppVersion(Bundle::infoText(QStringLiteral("CFBundleShortVersionString")));
    if (result != 0) return qWarning("the push channel does not start (%d)", result);
    session()->setSocketUID(userId);
    channel->RegisterCallBackForKey(
        QStringLiteral("USER_MSG"),
        [fromLoginScreen](const PushChannel::Message &message) { accountEvent(message, fromLoginScreen); });
    channel->RegisterCallBackForKey(QStringLiteral("BUSI_MSG"),
                                    [fromLoginScreen](const PushChannel::Message &message) {
                                        businessMessage(message, fromLoginScreen);
                                    });
}

void MessageCenterStart::ZVLoginUserOnLineWith(const QString &name)
{
    const QString body =
        JsonText::filled(QStringLiteral(R"({"msgDTO":{"AppId":"%@","UserId":"%@","Message":"%@上线啦！"}})"),
                         {appId(), session()->getUserID(), name});
    LoginLibraryCall notice{QStringLiteral("SendMesToAppOwnerURL"), body};
    notice.withCredential = true;
    notice.send(session(), [](const LoginLibraryReply &reply) {
        qInfo("online notice: status %d, succeeded %d, %s", reply.status, reply.isSuccess(),
              qUtf8Printable(reply.message()));
    });
}

#include "MessageCenterStart.h"

#include "FileUtil.h"
#include "LARDelegate.h"
#include "LoginAndRegister.h"
#include "SilentLogin.h"

#include <kit/Log.h>
#include <kit/dialogs/Alert.h>
#include <kit/storage/Bundle.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>

namespace {

QString appId() { return Bundle::infoText(Bundle::appId); }

// There is a login record, and nobody is logged in officially.
bool mayLogIn()
{
    const QVariantMap record = FileUtil::getUserInfoDic();
    const QVariant status = record.value(u"LOGINSTATUS"_s);
    return !record.isEmpty() && (!status.isValid() || status.toString() == u"NO");
}

// What the reader is told of an event; nothing when it is none to follow.
QString newsOf(const QJsonObject &event, bool fromLoginScreen)
{
    const QString code = Values::text(event.value(u"Code"_s));
    const QJsonValue registered = event.value(u"IsRegistered"_s);
    const bool isNew = fromLoginScreen ? !registered.isUndefined() : Values::text(registered) == u"0";
    if (code == u"User_Reg" && isNew) return u"注册成功"_s;
    return code == u"User_UpPwd" ? u"密码重设成功"_s : QString();
}

void accountEvent(const PushChannel::Message &message, bool fromLoginScreen)
{
    const QJsonObject event = message.document().toObject();
    const QString news = newsOf(event, fromLoginScreen);
    const QString account = Values::text(event.value(u"Account"_s));
    if (news.isEmpty() || account.isEmpty() || !mayLogIn()) return;
    using SilentLogin::Cause;
    SilentLogin::autoLogin(fromLoginScreen ? Cause::AccountPushAtLoginScreen : Cause::AccountPush, account,
                           Values::text(event.value(u"Pwd"_s)));
    if (!fromLoginScreen) Alert::show(u"温馨提示"_s, news, {u"知道了"_s});
}

void businessMessage(const PushChannel::Message &message, bool fromLoginScreen)
{
    QVariantMap handed{{u"MSGTYPE"_s, message.msgtype}, {u"MSG"_s, message.msg.toUtf8()}};
    if (!fromLoginScreen) {
        handed.insert(u"ProductType"_s, message.productType);
        handed.insert(u"ProductSecondType"_s, message.productSecondType);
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
        channel->StartwithServer(FileUtil::getURLAddressByKey(u"CONADDRESS"_s),
                                 configuration.value(u"CONPORT"_s).toString(), userId, appId());
    session()->setMessageCenterStartResult(result);
    channel->SetAppVersion(Bundle::infoText(Bundle::version));
    if (result != 0) {
        qCWarning(moduleLog, "the push channel does not start (%d)", result);
        return;
    }
    session()->setSocketUID(userId);
    channel->RegisterCallBackForKey(u"USER_MSG"_s, [fromLoginScreen](const PushChannel::Message &message) {
        accountEvent(message, fromLoginScreen);
    });
    channel->RegisterCallBackForKey(u"BUSI_MSG"_s, [fromLoginScreen](const PushChannel::Message &message) {
        businessMessage(message, fromLoginScreen);
    });
}

void MessageCenterStart::ZVLoginUserOnLineWith(const QString &name)
{
    const QString body =
        JsonText::filled(uR"({"msgDTO":{"AppId":"%@","UserId":"%@","Message":"%@上线啦！"}})"_s,
                         {appId(), session()->getUserID(), name});
    LoginLibraryCall notice{u"SendMesToAppOwnerURL"_s, body};
    notice.withCredential = true;
    notice.send(session(), [](const LoginLibraryReply &reply) {
        qCInfo(moduleLog, "online notice: status %d, succeeded %d, %s", reply.status, reply.isSuccess(),
               qUtf8Printable(reply.message()));
    });
}

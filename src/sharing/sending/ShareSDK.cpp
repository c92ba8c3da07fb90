/*
 * Hands one share record to the app of the chosen target and turns that app's answer into an
 * alert. shareInSDKType stores the record once the target proves usable, and dispatch picks the
 * sender, which builds its message from the stored record. Answers come back by different ways:
 * QQ's send code at once, the composer's result in a callback, the rest through the delegate
 * methods at the end. There is a single dispatcher, so a later share replaces the record of an
 * earlier one.
 */
#include "ShareSDK.h"

#include <kit/dialogs/Alert.h>
#include <kit/storage/Bundle.h>
#include <kit/text/TextCut.h>

namespace {

using ShareClients::App;
using ShareClients::Scene;

constexpr int qqCancelled = -4;

void tell(const QString &message) { Alert::show(u"提示"_s, message, {u"确定"_s}); }

void tellOutcome(bool succeeded)
{
    tell(succeeded ? u"分享成功,感谢您对%1的支持,谢谢!"_s.arg(Bundle::infoText(Bundle::displayName))
                   : u"非常抱歉,分享失败,谢谢!"_s);
}

// The alert comes before the answer, so a caller that gets false has nothing left to tell the
// reader.
bool isThere(App app, const QString &otherwise)
{
    if (!ShareClients::isInstalled(app)) tell(otherwise);
    return ShareClients::isInstalled(app);
}

void handleSendResult(int code)
{
    static const QHash<int, const char *> messages{{1, "未安装手Q"},
                                                   {2, "API接口不支持"},
                                                   {3, "发送参数错误"},
                                                   {4, "发送参数错误"},
                                                   {5, "发送参数错误"},
                                                   {6, "App未注册"},
                                                   {10'000, "空间分享不支持纯文本分享，请使用图文分享"},
                                                   {10'001, "空间分享不支持纯图片分享，请使用图文分享"},
                                                   {-1, "发送失败"}};
    // A code without a row, 0 among them, yields a null pointer and stays silent.
    if (const char *message = messages.value(code))
        Alert::show(u"Error"_s, QString::fromUtf8(message), {u"取消"_s});
}

void registerQQShareAppkey()
{
    // The two prefixes exclude each other, so at most one registration follows: "tencent123" is
    // registered as "123". Without schemes, or with another prefix, nothing is registered.
    const auto schemes = ShareTargets::schemes();
    if (!schemes) return;
    const QString prefix = u"tencent"_s;
    if (schemes->qq.startsWith(u"QQ_")) ShareSDK::RegisterQQSDK(schemes->qq);
    if (schemes->qq.startsWith(prefix)) ShareSDK::RegisterQQSDK(schemes->qq.sliced(prefix.size()));
}

// The message's field lays out all of its words, and a shop's have no end. The link behind them stays whole.
QString textMessage(const AppShareObject &record)
{
    constexpr qsizetype longest = 500;
    const QString &text = record.shareContent;
    // An empty address can match in any text, so it is turned into -1 by hand. Otherwise the last
    // occurrence counts: only the words before it are abridged, and the link with all that follows
    // is put back uncut.
    const qsizetype link = record.shareGotoUrl.isEmpty() ? -1 : text.lastIndexOf(record.shareGotoUrl);
    return link < 0 ? text : TextCut::abridged(text.left(link), longest) + text.mid(link);
}

ShareClients::Message pageMessage(App app, Scene scene, const AppShareObject &record)
{
    // The values go by position, so their order has to follow that of ShareClients::Message.
    return {app, scene, record.shareTopic, record.shareContent, record.shareGotoUrl, record.shareIconData};
}

} // namespace

ShareSDK &ShareSDK::shareInstance()
{
    static ShareSDK dispatcher;
    return dispatcher;
}

void ShareSDK::RegisterWeixinSDK(const QString &appId) { ShareClients::registerApp(App::WeChat, appId); }

void ShareSDK::RegisterWeiboSDK(const QString &appKey) { ShareClients::registerApp(App::Weibo, appKey); }

void ShareSDK::RegisterQQSDK(const QString &appId) { ShareClients::registerApp(App::QQ, appId); }

void ShareSDK::shareInSDKType(ShareType type, const AppShareObject &record, ViewController *over)
{
    ShareSDK &dispatcher = shareInstance();
    // The screen is kept even when the target then turns out to be missing, the record only after
    // the test. The record must be in place before dispatch, because the senders take no argument
    // for it.
    dispatcher.m_rootViewController = over;
    if (!dispatcher.isSurportWithType(type)) return;
    dispatcher.m_appShareObject = record;
    dispatcher.dispatch(type);
}

// QQ tells by its send code that it is missing.
bool ShareSDK::isSurportWithType(ShareType type) const
{
    if (type == ShareType::Weibo) return isThere(App::Weibo, u"该手机没有安装微博,请您进行确认"_s);
    if (type == ShareType::WeChat || type == ShareType::WeChatMoments)
        return isThere(App::WeChat, u"该手机没有安装微信,请您进行确认"_s);
    // QQ and Qzone reach this line and come out true without any question to the device.
    return type != ShareType::TextMessage || isThere(App::TextMessages, u"该设备不支持发送短信"_s);
}

void ShareSDK::dispatch(ShareType type)
{
    switch (type) {
    case ShareType::Weibo:
        return shareBySinaSDK();
    case ShareType::WeChatMoments:
        return shareByWeiXinChat(Scene::Timeline);
    case ShareType::WeChat:
        return shareByWeiXinChat(Scene::Chat);
    case ShareType::TextMessage:
        return shareSMSPicker();
    case ShareType::QQ:
        return shareByQQ(Scene::Chat);
    case ShareType::Qzone:
        return shareByQQ(Scene::Timeline);
    }
}

void ShareSDK::shareBySinaSDK() const
{
    // Topic and address are not handed over, so a link reaches Weibo only as part of shareContent.
    ShareClients::send({.app = App::Weibo,
                        .text = m_appShareObject.shareContent,
                        .picture = m_appShareObject.shareIconData});
}

void ShareSDK::shareByWeiXinChat(Scene scene) const
{
    ShareClients::Message message = pageMessage(App::WeChat, scene, m_appShareObject);
    message.mediaTag = u"ZenVorAppInfo"_s;
    ShareClients::send(message);
}

void ShareSDK::shareByQQ(Scene scene) const
{
    // Registration precedes each send, so the message goes out under the scheme that is set at
    // that moment.
    registerQQShareAppkey();
    handleSendResult(ShareClients::send(pageMessage(App::QQ, scene, m_appShareObject)));
}

void ShareSDK::shareSMSPicker()
{
    Q_EMIT sharePushToMessViewController();
    ShareClients::compose(textMessage(m_appShareObject), this, [this](ShareClients::ComposeResult result) {
        // A cancelled message brings no alert, but the signal still follows with false, so
        // listeners learn of the end in either case.
        if (result != ShareClients::Cancelled) tellOutcome(result == ShareClients::Sent);
        Q_EMIT shareMessageFinish(result == ShareClients::Sent);
    });
}

void ShareSDK::onWeChatResp(int errorCode) { tellOutcome(errorCode == 0); }

void ShareSDK::onQQResp(int result)
{
    // A cancel is told with the words of a failure, since -4 == 0 is false; other results pass
    // without an alert here.
    if (result == 0 || result == qqCancelled) tellOutcome(result == 0);
}

void ShareSDK::didReceiveWeiboResponse(int statusCode) { tellOutcome(statusCode == 0); }

#include "PushEvents.h"

#include "AppDelegate.h"
#include "NotifiedScreen.h"

#include <core/AppContext.h>
#include <core/UserControl.h>
#include <core/service/NetEngine.h>
#include <frame/ZVMenuConfiguration.h>
#include <kit/AppState.h>
#include <kit/LocalNotifications.h>
#include <kit/NotificationCenter.h>
#include <kit/RemoteNotifications.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>

namespace {

const QString tokenKey = QStringLiteral("ZVPNDEVICETOKEN");

ZVMenuConfiguration *menu() { return ZVMenuConfiguration::sharedZVMenuConfiguration(); }

bool wasTapped() { return AppState::now() == AppState::State::Inactive; }

// Talk of people and groups, and the advertisements that the chat lists.
bool isForChat(const ZVMessageEntity &message)
{
    if (message.cmd == u"Business_Push_Msg") return message.xns == u"XNS_CHAT_MSG";
    if (message.cmd != u"PUSH_MSG") return false;
    if (message.xns != u"XNS_CLIENT_MSG")
        return message.xns == u"XNS_CHAT_MSG" || message.xns == u"XNS_SQUARE_MSG";
    const QString code = Values::text(message.document()[u"Code"]);
    return code == u"AdJQYX" || code == u"AdDividend";
}

void handleChatMessage(const ZVMessageEntity &message)
{
    if (AppContext::shared().position != AppContext::ChatIsRoot && isForChat(message))
        menu()->showorHiddenChatYellowPoint(false);
}

void showSquareAlertRedPoint()
{
    const int location = AppContext::shared().currentPageLocation;
    if (location == AppContext::SquareFromBar || location == AppContext::SquareFromList) return;
    menu()->showorHiddenSquareAlertPoint(false);
    menu()->ZVMCShowOrHiddenSubSquareAlertPoint(false);
}

// Hexadecimal, with a blank after every four bytes.
QString tokenText(const QByteArray &token)
{
    constexpr qsizetype group = 4;
    QByteArrayList groups;
    for (qsizetype at = 0; at < token.size(); at += group) groups << token.mid(at, group).toHex();
    return QString::fromLatin1(groups.join(' '));
}

} // namespace

PushEvents::PushEvents(AppDelegate &app) : QObject(&app), m_app(app), m_business(app)
{
    connect(&app, &AppDelegate::windowIsReady, this, &PushEvents::windowIsReady);
    connect(&app, &AppDelegate::businessMessage, this, [this](const QVariantMap &message) {
        withWindow([this, message] { m_business.getMessageFromSocketWithMessage(message); });
    });
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(
        QStringLiteral("ZVMessageCenterApiNotification"), this, [this](const Notification &posted) {
            messageArrived(posted.userInfo.value(QStringLiteral("message")).value<ZVMessageEntity>());
        });
    center.observe(QStringLiteral("HDUserDefaultNotificationToRefreshMessage"), this,
                   [this](const Notification &) { withWindow(showSquareAlertRedPoint); });
    center.observe(QStringLiteral("ZVLoginIn"), this,
                   [this](const Notification &login) { followUser(login); });
    RemoteNotifications *remote = &RemoteNotifications::instance();
    connect(remote, &RemoteNotifications::registered, this,
            &PushEvents::didRegisterForRemoteNotificationsWithDeviceToken);
    connect(remote, &RemoteNotifications::received, this, &PushEvents::didReceiveRemoteNotification);
    connect(&LocalNotifications::instance(), &LocalNotifications::received, this,
            [this](const LocalNotification &notification) {
                didReceiveLocalNotification(notification.userInfo);
            });
}

void PushEvents::windowIsReady()
{
    m_hasWindow = true;
    RemoteNotifications::instance().registerDevice();
    for (const auto &action : std::exchange(m_waiting, {})) action();
}

void PushEvents::withWindow(std::function<void()> action)
{
    if (m_hasWindow)
        action();
    else
        m_waiting.append(std::move(action));
}

void PushEvents::messageArrived(const ZVMessageEntity &message)
{
    if (message.cmd == u"REGISTER_CLIENT") sendToken();
    withWindow([message] { handleChatMessage(message); });
}

void PushEvents::didRegisterForRemoteNotificationsWithDeviceToken(const QByteArray &token)
{
    const QString text = tokenText(token);
    m_unsentToken = text;
    sendToken();
    UserDefaults &defaults = UserDefaults::standard();
    if (defaults.text(tokenKey) == text) return;
    defaults.set(tokenKey, text);
    defaults.synchronize();
}

// The device's notifications go to whoever has logged in officially.
void PushEvents::followUser(const Notification &login)
{
    if (Values::flag(login.userInfo.value(QStringLiteral("AccountType")))) return; // anonymous
    m_unsentToken = UserDefaults::standard().text(tokenKey);
    sendToken();
}

void PushEvents::sendToken()
{
    PushChannel *channel = LoginAndRegister::sharedLoginAndRegister()->pushChannel();
    if (!channel || m_unsentToken.isEmpty()) return;
    if (channel->RegisterTokenAppId(NetEngine::appId(), UserControl::userId(), m_unsentToken) == 1)
        m_unsentToken.clear();
}

void PushEvents::didReceiveRemoteNotification(const QJsonObject &payload)
{
    LocalNotifications::instance().setBadge(0);
    if (wasTapped()) withWindow([this, payload] { openNotification(payload); });
}

void PushEvents::openNotification(const QJsonObject &payload)
{
    const QJsonValue aps = payload[u"aps"];
    if (payload[u"type"].toString() == u"New" && Values::integer(aps[u"Free"]) == 0)
        m_business.setCurrentNewsID(Values::text(aps[u"BizId"]));
    if (ViewController *screen = notifiedScreen(payload.toVariantMap(), Origin::OverWindow))
        m_app.window()->lay(screen);
}

// The tap has cancelled the notification.
void PushEvents::didReceiveLocalNotification(const QVariantMap &userInfo)
{
    const QString messageId = Values::text(userInfo.value(QStringLiteral("messageid")));
    if (wasTapped() && !messageId.isEmpty())
        withWindow([messageId] { Doors::knock(Doors::open().redEnvelope, messageId); });
}

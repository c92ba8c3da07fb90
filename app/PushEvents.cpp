/*
 * Receives what reaches the app from outside, such as pushes, chat and business messages and the
 * device token, and passes it to the menu, BusinessMessages or a new screen. Listening starts in
 * the constructor, before there is a window, so actions that need one go through withWindow and
 * wait for windowIsReady. The token takes its own path: it stays in m_unsentToken until the push
 * channel accepts it, and registration, a login and REGISTER_CLIENT each try to send it.
 */
#include "PushEvents.h"

#include "AppDelegate.h"
#include "NotifiedScreen.h"

#include <core/doors/ChatDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/NotificationCenter.h>
#include <kit/device/AppState.h>
#include <kit/device/LocalNotifications.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>

namespace {

const QString tokenKey = u"ZVPNDEVICETOKEN"_s;

ZVMenuConfiguration *menu() { return ZVMenuConfiguration::sharedZVMenuConfiguration(); }

// A notification that arrives while the app is inactive is taken for a tap; in the active state it
// opens nothing.
bool wasTapped() { return AppState::now() == AppState::State::Inactive; }

void handleChatMessage(const ZVMessageEntity &message)
{
    // A reader whose root screen is the chat sees the message there and needs no point.
    if (AppContext::shared().position != AppContext::ChatIsRoot && message.isTalk())
        menu()->showorHiddenChatYellowPoint(false);
}

void showSquareAlertRedPoint()
{
    const AppContext::Page location = AppContext::shared().currentPageLocation;
    // On the square, by whichever way it was reached, there is nothing to point out.
    if (location == AppContext::SquareFromBar || location == AppContext::SquareFromList) return;
    menu()->showorHiddenSquareAlertPoint(false);
    menu()->ZVMCShowOrHiddenSubSquareAlertPoint(false);
}

// Hexadecimal, with a blank after every four bytes.
QString tokenText(const QByteArray &token)
{
    constexpr qsizetype group = 4;
    QByteArrayList groups;
    // Eight bytes 01 to 08 give "01020304 05060708". mid() stops at the end, so a last group may
    // be shorter.
    for (qsizetype at = 0; at < token.size(); at += group) groups << token.mid(at, group).toHex();
    return QString::fromLatin1(groups.join(' '));
}

} // namespace

PushEvents::PushEvents(AppDelegate &app) : QObject(&app), m_app(app), m_business(app)
{
    connect(&app, &AppDelegate::windowIsReady, this, &PushEvents::windowIsReady);
    connect(&app, &AppDelegate::businessMessage, this, [this](const QVariantMap &message) {
        // The message is captured by value, since the action may run long after the signal.
        withWindow([this, message] { m_business.getMessageFromSocketWithMessage(message); });
    });
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::pushMessage, this, [this](const Notification &posted) {
        messageArrived(posted.userInfo.value(u"message"_s).value<ZVMessageEntity>());
    });
    center.observe(Notifications::squareMessage, this,
                   [this](const Notification &) { withWindow(showSquareAlertRedPoint); });
    center.observe(Notifications::loginIn, this, [this](const Notification &login) { followUser(login); });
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
    // Set before the waiting actions run, so an action that calls withWindow itself is carried out
    // at once.
    m_hasWindow = true;
    RemoteNotifications::instance().registerDevice();
    // The list is emptied before the loop, which then runs over its own copy in the order of
    // arrival; each action runs once.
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
    // The token needs no window and goes out at once; only the chat point may have to wait.
    if (message.cmd == u"REGISTER_CLIENT") sendToken();
    withWindow([message] { handleChatMessage(message); });
}

void PushEvents::didRegisterForRemoteNotificationsWithDeviceToken(const QByteArray &token)
{
    const QString text = tokenText(token);
    // Set even if the token equals the stored one, so every registration sends it again. Only the
    // write to the defaults is skipped when nothing has changed.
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
    if (Values::flag(login.userInfo.value(u"AccountType"_s))) return; // anonymous
    // Taken from the defaults because a successful send has emptied the member. The same token
    // must go out again, now under the new user's id.
    m_unsentToken = UserDefaults::standard().text(tokenKey);
    sendToken();
}

void PushEvents::sendToken()
{
    PushChannel *channel = session()->pushChannel();
    // Without a channel the token simply stays for the next occasion.
    if (!channel || m_unsentToken.isEmpty()) return;
    // Only the result 1 clears the token; after any other it is kept and tried again.
    if (channel->RegisterTokenAppId(NetEngine::appId(), UserControl::userId(), m_unsentToken) == 1)
        m_unsentToken.clear();
}

void PushEvents::didReceiveRemoteNotification(const QJsonObject &payload)
{
    // The badge goes back to 0 whether or not the notification was tapped.
    LocalNotifications::instance().setBadge(0);
    if (wasTapped()) withWindow([this, payload] { openNotification(payload); });
}

void PushEvents::openNotification(const QJsonObject &payload)
{
    const QJsonValue aps = payload[u"aps"];
    // The same test as in notifiedScreen, so the id is noted for news that may open. If item 42 is
    // opened here, a business message about 42 raises no alert afterwards.
    if (payload[u"type"].toString() == u"New" && Values::integer(aps[u"Free"]) == 0)
        m_business.setCurrentNewsID(Values::text(aps[u"BizId"]));
    if (ViewController *screen = notifiedScreen(payload.toVariantMap(), Origin::OverWindow))
        m_app.window()->lay(screen);
}

// The tap has cancelled the notification.
void PushEvents::didReceiveLocalNotification(const QVariantMap &userInfo)
{
    const QString messageId = Values::text(userInfo.value(u"messageid"_s));
    // Without an id there is no envelope to open, so the tap has no further effect.
    if (wasTapped() && !messageId.isEmpty())
        withWindow([messageId] { ChatDoors::open().redEnvelope(messageId); });
}

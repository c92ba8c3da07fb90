/*
 * Keeps the pending notifications and shows them through the desktop's D-Bus service when they are
 * raised while the app is not active. Each has the app's own number at once; the desktop's number
 * comes later, in the answer to the call, and m_desktopNumbers leads from the first to the second.
 * A tap, told by the desktop or through tap(), takes the entry away before received is emitted.
 * Cancelling has to work both before and after the desktop's answer.
 */
#include "LocalNotifications.h"

#include "AppState.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <kit/Log.h>
#include <kit/storage/Bundle.h>
#include <kit/text/TextCut.h>

namespace {

const QString desktop = u"org.freedesktop.Notifications"_s;
const QString desktopPath = u"/org/freedesktop/Notifications"_s;

QDBusMessage call(const char *function, const QVariantList &arguments)
{
    QDBusMessage message =
        QDBusMessage::createMethodCall(desktop, desktopPath, desktop, QString::fromLatin1(function));
    message.setArguments(arguments);
    return message;
}

} // namespace

LocalNotifications &LocalNotifications::instance()
{
    static LocalNotifications notifications;
    return notifications;
}

LocalNotifications::LocalNotifications()
{
    QDBusConnection::sessionBus().connect(desktop, desktopPath, desktop, u"ActionInvoked"_s, this,
                                          SLOT(tappedOnDesktop(uint, QString)));
}

int LocalNotifications::schedule(const QString &text, const QVariantMap &userInfo, const QString &alertAction)
{
    // Counting starts at 1, which leaves 0 free to mean no notification in tappedOnDesktop().
    const LocalNotification notification{++m_last, text, userInfo, alertAction};
    m_pending.append(notification);
    if (AppState::now() == AppState::State::Active)
        Q_EMIT received(notification);
    else
        showOnDesktop(notification);
    return notification.number;
}

void LocalNotifications::showOnDesktop(const LocalNotification &notification)
{
    const QDBusConnection bus = QDBusConnection::sessionBus();
    if (!bus.isConnected()) {
        qCWarning(moduleLog, "no desktop to show a notification on");
        return;
    }
    const QString name = Bundle::infoText(Bundle::displayName);
    // Actions come in pairs of key and label. Which key was chosen makes no difference, as
    // tappedOnDesktop() ignores it.
    QStringList actions{u"default"_s, name};
    if (!notification.alertAction.isEmpty()) actions << u"open"_s << notification.alertAction;
    const QVariantMap hints{{u"sound-name"_s, u"message-new-instant"_s}};
    constexpr int mostLines = 5;
    // Cut first and escaped afterwards, or the cut could split an escaped character.
    const QString text =
        TextCut::forLines(notification.text, mostLines).toHtmlEscaped(); // desktops read mark-up
    // The 0 asks for a new notification instead of replacing one, and -1 leaves the time on screen
    // to the desktop.
    const QVariantList arguments{name, 0u, QString(), name, text, actions, hints, -1};
    auto *watcher = new QDBusPendingCallWatcher(bus.asyncCall(call("Notify", arguments)), this);
    connect(watcher, &QDBusPendingCallWatcher::finished, this, [this, watcher, number = notification.number] {
        const QDBusPendingReply<uint> reply = *watcher;
        watcher->deleteLater();
        if (reply.isError()) {
            qCWarning(moduleLog, "the desktop shows no notification: %s",
                      qPrintable(reply.error().message()));
            return;
        }
        // Stored first, because cancel() needs the desktop's number to close what was cancelled
        // too early.
        m_desktopNumbers.insert(number, reply.value());
        if (!find(number)) cancel(number); // it was cancelled while the desktop showed it
    });
}

void LocalNotifications::tappedOnDesktop(uint desktopNumber, const QString &)
{
    // key() gives 0 for a desktop number that is not in the table.
    const int number = m_desktopNumbers.key(desktopNumber);
    if (number) tap(number); // other programs' notifications are told here too
}

const LocalNotification *LocalNotifications::find(int number) const
{
    for (const LocalNotification &notification : m_pending)
        if (notification.number == number) return &notification;
    return nullptr;
}

void LocalNotifications::tap(int number)
{
    const LocalNotification *tapped = find(number);
    if (!tapped) return;
    // A copy, as cancel() removes the entry that the pointer leads to.
    const LocalNotification notification = *tapped;
    cancel(number);
    AppState::open([&] { Q_EMIT received(notification); });
}

void LocalNotifications::cancel(int number)
{
    m_pending.removeIf([&](const auto &notification) { return notification.number == number; });
    // 0 means that the desktop has given no number so far; if one still comes, the watcher's
    // handler closes the notification.
    const uint shown = m_desktopNumbers.take(number);
    if (shown) QDBusConnection::sessionBus().asyncCall(call("CloseNotification", {shown}));
}

void LocalNotifications::cancelAll()
{
    // cancel() changes m_pending, so the loop walks over a copy.
    const auto pending = m_pending;
    for (const LocalNotification &notification : pending) cancel(notification.number);
}

#pragma once

#include <QObject>
#include <QVariant>

struct LocalNotification
{
    int number = 0;
    QString text;
    QVariantMap userInfo;
    QString alertAction;
};

// Notifications that the app raises itself. While another program is in front the desktop shows them, with
// its sound for messages, and a tap on one comes back to the app.
class LocalNotifications : public QObject
{
    Q_OBJECT
public:
    static LocalNotifications &instance();

    // Fires at once; the number names the notification. An alert action is the words of a button that does
    // the same as a tap.
    int schedule(const QString &text, const QVariantMap &userInfo = {}, const QString &alertAction = {});
    void cancel(int number);
    void cancelAll();
    // Those that were neither tapped nor cancelled, oldest first.
    QList<LocalNotification> pending() const { return m_pending; }
    // The reader taps a notification.
    void tap(int number);

    // The number at the app's icon.
    int badge() const { return m_badge; }
    void setBadge(int badge) { m_badge = badge; }

Q_SIGNALS:
    // Tapped, or raised while the app is in front; `AppState::now()` tells which.
    void received(const LocalNotification &notification);

private Q_SLOTS:
    void tappedOnDesktop(uint desktopNumber, const QString &action);

private:
    LocalNotifications();
    const LocalNotification *find(int number) const;
    void showOnDesktop(const LocalNotification &notification);

    QList<LocalNotification> m_pending;
    QHash<int, uint> m_desktopNumbers;
    int m_last = 0;
    int m_badge = 0;
};

/*
 * Matches each posted notification with the observers of its name and calls their handlers. A post
 * on the application's thread delivers before it returns; one from another thread is queued with a
 * copy of its values.
 */
#include "NotificationCenter.h"

#include <QCoreApplication>
#include <QThread>

NotificationCenter &NotificationCenter::instance()
{
    static NotificationCenter center;
    return center;
}

void NotificationCenter::observe(NotificationName name, QObject *receiver, Handler handler)
{
    // Observers whose receiver was destroyed are swept out here, so dead entries do not pile up.
    m_observers.removeIf([](const auto &observer) { return !observer->receiver; });
    m_observers.append(QSharedPointer<Observer>::create(Observer{name, receiver, std::move(handler)}));
}

void NotificationCenter::forget(QObject *receiver, std::optional<NotificationName> name)
{
    m_observers.removeIf([&](const auto &observer) {
        const bool meant = observer->receiver == receiver && (!name || observer->name == name);
        if (meant) observer->receiver = nullptr; // a delivery under way skips it too
        return meant;
    });
}

void NotificationCenter::post(NotificationName name, const QVariant &object, const QVariantMap &userInfo)
{
    const Notification notification{name, object, userInfo};
    QCoreApplication *app = QCoreApplication::instance();
    if (!app || QThread::currentThread() == app->thread()) return deliver(notification);
    QMetaObject::invokeMethod(app, [this, notification] { deliver(notification); });
}

void NotificationCenter::deliver(const Notification &notification)
{
    // Handlers may observe or forget while this runs, so it walks a copy of the list. An observer
    // added meanwhile waits for the next post.
    const auto observers = m_observers;
    for (const auto &observer : observers)
        if (observer->receiver && observer->name == notification.name) observer->handler(notification);
}

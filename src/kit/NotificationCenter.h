#pragma once

#include <QList>
#include <QObject>
#include <QPointer>
#include <QVariant>
#include <functional>
#include <optional>

// The name of a notification. Each is a constant that says who posts it, so a misspelt one does not compile.
struct NotificationName
{
    NotificationName() = default;
    consteval explicit NotificationName(const char *name) : text(name) {}
    bool operator==(const NotificationName &) const = default;

    QLatin1StringView text;
};

// What was posted: a name, the object it is about, and further values.
struct Notification
{
    NotificationName name;
    QVariant object;
    QVariantMap userInfo;
};

// Tells everybody who asked for a name, at once, on the main thread, in the order in which they asked.
class NotificationCenter : public QObject
{
    Q_OBJECT
public:
    using Handler = std::function<void(const Notification &)>;

    static NotificationCenter &instance();

    void observe(NotificationName name, QObject *receiver, Handler handler);
    // One name, or all that the receiver has asked for.
    void forget(QObject *receiver, std::optional<NotificationName> name = {});
    // From another thread the delivery follows on the main thread.
    void post(NotificationName name, const QVariant &object = {}, const QVariantMap &userInfo = {});

private:
    struct Observer
    {
        NotificationName name;
        QPointer<QObject> receiver;
        Handler handler;
    };
    void deliver(const Notification &notification);

    QList<QSharedPointer<Observer>> m_observers;
};

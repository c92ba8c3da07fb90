#pragma once

#include <QList>
#include <QObject>
#include <QPointer>
#include <QVariant>
#include <functional>

// What was posted: a name, the object it is about, and further values.
struct Notification
{
    QString name;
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

    void observe(const QString &name, QObject *receiver, Handler handler);
    void forget(QObject *receiver, const QString &name = {});
    // From another thread the delivery follows on the main thread.
    void post(const QString &name, const QVariant &object = {}, const QVariantMap &userInfo = {});

private:
    struct Observer
    {
        QString name;
        QPointer<QObject> receiver;
        Handler handler;
    };
    void deliver(const Notification &notification);

    QList<QSharedPointer<Observer>> m_observers;
};

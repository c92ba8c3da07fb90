#pragma once

#include <QHash>
#include <QObject>
#include <QTimer>
#include <functional>
#include <kit/device/Device.h>

// Whether hosts ("name" or "name:port") can be reached. Reading never waits: a host counts as reachable until
// a short connection, made when it is first asked for, every few seconds and on request, says otherwise.
class Reachability : public QObject
{
    Q_OBJECT
public:
    enum class Status { NotReachable, Cellular, WiFi };

    static Reachability &instance();

    // Begins to try the host. One that a screen checks is watched from the launch, or its first check says
    // yes.
    void watch(const QString &host);
    Status status(const QString &host);
    bool isReachable(const QString &host) { return status(host) != Status::NotReachable; }
    // "WiFi", "Cellular" or "No Connection".
    QString text(const QString &host);
    // Tries the host now and tells the outcome.
    void renew(const QString &host, QObject *context, std::function<void(bool reachable)> done);
    void setInterval(int milliseconds) { m_timer.start(milliseconds); }
    void forget() { m_reachable.clear(); }

Q_SIGNALS:
    // The host answers again after it had been out of reach.
    void returned(const QString &host);

private:
    Reachability();
    void found(const QString &host, bool reachable);

    QHash<QString, bool> m_reachable;
    QTimer m_timer;
};

#pragma once

#include <QHash>
#include <QObject>
#include <QTimer>
#include <functional>
#include <kit/device/Device.h>

// Whether hosts ("name" or "name:port") can be reached. Reading never waits: a host counts as reachable until
// a short connection, made when it is first asked for, every few seconds and on request, says otherwise. One
// that is out of reach is tried every second, so that nobody reads long that there is no network.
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
    // Also what is being tried now.
    void forget()
    {
        m_hosts.clear();
        m_forgotten = m_attempts;
    }

Q_SIGNALS:
    // The host answers again after it had been out of reach.
    void returned(const QString &host);

private:
    struct Host
    {
        bool reachable = true;
        int attempt = 0; // the newest that has ended
    };

    Reachability();
    void lookAround();
    void found(const QString &host, bool reachable, int attempt);

    QHash<QString, Host> m_hosts;
    QTimer m_timer;
    int m_looks = 0;
    int m_attempts = 0;
    int m_forgotten = 0; // the newest of those that count no more
};

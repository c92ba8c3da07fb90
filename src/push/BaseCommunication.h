#pragma once

#include "PushConnection.h"
#include "PushFrames.h"

#include <QDateTime>
#include <QDeadlineTimer>
#include <QSet>
#include <optional>

// Keeps the phone attached to the push service: asks the dispatcher for a router, registers the users of this
// phone there and hands out what the router sends; whatever fails, it starts over after a pause.
class BaseCommunication : public QObject
{
    Q_OBJECT
public:
    // Milliseconds; tests shorten them.
    struct Patience
    {
        int beforeStart = 1'000, pause = 5'000;
        int connect = 20'000, read = 30'000, write = 20'000;
        int silence = 125'000; // heartbeats of the router come sooner
    };
    // Takes a received packet by its number and answers whether it did.
    using Owner = std::function<bool(quint64 packet)>;

    explicit BaseCommunication(Owner owner, QObject *parent = nullptr);
    ~BaseCommunication() override;

    // 0; -1 when it runs already or cannot start.
    int InitSocketEnv(const QString &host, int port, const QByteArray &userId, const QByteArray &appId);
    // Ends the channel, not the app, and forgets who was registered.
    void ExitSystem();
    // Connects anew at once, with those who are registered now.
    void restart();

    // All of these send: that a user has come or gone, a packet, a heartbeat. They answer 1 when the
    // connection took the whole frame, else 0.
    int AddApp(const QByteArray &userId, const QByteArray &appId);
    int RemoveApp(const QByteArray &userId, const QByteArray &appId);
    int SetPacket(quint64 packet);
    int SendHeartBeat();

    bool isRunning() const { return !m_stopped; }
    // Registered, so that packets can leave.
    bool isConnected() const { return m_connected; }
    // How long the present connection has been registered, in milliseconds.
    qint64 connectedFor() const;
    void setPatience(const Patience &patience) { m_patience = patience; }

Q_SIGNALS:
    // Connect them queued: a connection can end in the middle of a call.
    void registered();
    // Once for each connection that was registered, after all that has arrived on it was handed on.
    void ended();

private:
    struct AppInfo
    {
        QByteArray userId, appId;
        bool operator==(const AppInfo &) const = default;
    };
    // No answer at all: the greeting could not be written.
    using Greeted = std::function<void(const std::optional<QByteArray> &answer)>;

    // The cycle, step by step.
    void startOver(int pause);
    void attempt();
    void greet(const QString &host, int port, Greeted greeted);
    void routerRefused(const char *step, int result);
    void ConnectC2N();
    void ReadDataFromC2N(int heartbeats);
    void routerFound(const QByteArray &body);
    void ConnectRouter(const QString &host, int port);
    void dropBytes(quint32 size, std::function<void()> done);
    void registerAll();
    bool SendRegistPacket2();
    void dropConnection();
    void closeConnection();

    // What arrives on a registered connection.
    void wait_data_arrive();
    void connectionEnded(PushConnection::End reason);
    void takeTurn();
    bool OnReceivedData(QDeadlineTimer turn);
    bool OnReceivedPacket(QByteArrayView body);
    void deliver(quint64 packet);
    bool isForSomebodyGone(quint64 packet) const;
    int SendAckPacket2(quint64 packet);

    int SendSingleRegistPacket2(const AppInfo &user, const char *command, bool again = false);
    int SendPacket2(quint64 packet);
    int SendData(const QByteArray &body);
    void sendFailed(qint64 size);

    Owner m_owner;
    Patience m_patience;
    QString m_host, m_routerHost;
    int m_port = 0, m_routerPort = 0;
    bool m_stopped = true;
    bool m_connected = false;
    bool m_isAnnounced = false;      // `registered`, and not yet `ended`
    bool m_registeredBefore = false; // never cleared: later registrations say so
    quint32 m_object = 0;            // this run's number in the log
    QList<AppInfo> m_users;
    QSet<QByteArray> m_gone; // were registered in this run, and are not any more
    PushConnection *m_connection = nullptr;
    FrameSplitter m_received;
    QTimer m_pause;
    QTimer m_nextTurn; // runs while frames may be left that have arrived
    QDateTime m_since;
};

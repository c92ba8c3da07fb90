#pragma once

#include "platform/push/PushWire.h"

#include <QHash>
#include <QSet>
#include <QTcpServer>
#include <QTimer>

#include <functional>
#include <map>

namespace platform {

class Store;

// The far end of the push channel: a dispatcher that names the router, and the router, which knows the users
// of each phone, hands messages on and keeps those that ask for an acknowledgement until they have it.
class PushService : public QObject
{
    Q_OBJECT

public:
    explicit PushService(QObject *parent = nullptr);
    ~PushService() override { close(); }

    // The dispatcher's port; 0 takes the last one again, or a free one. The router finds its own.
    bool listen(quint16 port = 0);
    quint16 port() const { return m_port; }
    void close();

    // The chat's waiting messages and the members of groups are read from there, and kept there from now on.
    void keepIn(Store &store);

    // To one user, who may come later, or to the whole audience. One without a "msgid" is given one.
    void send(const Packet &message, const QByteArray &userId = {});
    // To all who have joined a group, but for the sender; answers how many they are.
    int sendToGroup(const QByteArray &groupId, const Packet &message);
    QSet<QByteArray> members(const QByteArray &groupId) const { return m_squares.value(groupId); }
    // Those who are registered now; while nobody is, those who were there last.
    QList<QByteArray> audience() const { return users().isEmpty() ? m_gone.values() : users(); }
    QList<QByteArray> users() const;
    // The app with which a user was last there.
    QByteArray appOf(const QByteArray &userId) const { return m_apps.value(userId); }
    // How many messages wait for their acknowledgement: of anybody, of one user.
    int waiting() const { return int(m_waiting.size()); }
    int waiting(const QByteArray &userId) const;

    // The packets that phones sent lately, of one command or of all.
    QList<Packet> received(const QByteArray &command = {}) const;
    int heartbeats() const { return m_heartbeats; }
    void forgetReceived() { m_received.clear(); }
    // Each phone gets so many further bytes, then its connection ends.
    void cutAfter(qint64 bytes);

    // What the notices call a user.
    std::function<QString(const QString &userId)> nameOf = std::identity();
    // Whether the platform itself speaks for a user: nothing waits for his phone.
    std::function<bool(const QString &userId)> isPlayedHere = [](const QString &) { return false; };
    // Whether a phone's command is to be dropped this time.
    std::function<bool(const QString &command)> overhears = [](const QString &) { return false; };
    static bool knowsCommand(const QString &command) { return answers().contains(command.toUtf8()); }

Q_SIGNALS:
    void noticed(const QString &text);
    // Before the user gets the answer and what waits for him.
    void registered(const QByteArray &userId);
    // A phone's message for somebody who is played here, or for a group. Each comes once, however often it
    // was sent.
    void writtenTo(const platform::Packet &message);
    void saidInGroup(const platform::Packet &message);
    // A message has left for a phone, to its last byte.
    void handedOver(const platform::Packet &message);

private:
    using Answer = void (PushService::*)(PushLine *, const Packet &);
    struct Waiting
    {
        QByteArray userId;
        Packet message;
    };

    static const QHash<QByteArray, Answer> &answers();
    void answerPhone(QTcpSocket *socket);
    void answerDispatcher(QTcpSocket *socket);
    void arrived(PushLine *line, const Packet &packet);
    void registerClient(PushLine *line, const Packet &packet);
    void token(PushLine *line, const Packet &packet);
    void logout(PushLine *line, const Packet &packet);
    void chat(PushLine *line, const Packet &packet);
    void online(PushLine *line, const Packet &packet);
    void square(PushLine *line, const Packet &packet);
    void squareMessage(PushLine *line, const Packet &packet);
    bool isRepeated(const QByteArray &sender, const QByteArray &messageId);
    void acknowledged(const Packet &packet);
    void post(const Packet &message, const QByteArray &userId);
    void handOver(PushLine *line, const Packet &message);
    void keepSoon();
    void keep();

    QTcpServer m_dispatcher, m_router;
    QTimer m_heartbeat;
    quint16 m_port = 0;
    QHash<PushLine *, QSet<QByteArray>> m_phones;  // with their users
    QHash<QByteArray, QByteArray> m_apps;          // of the users
    QHash<QByteArray, QSet<QByteArray>> m_squares; // with their members
    QSet<QByteArray> m_gone;                       // users whose phones have left since the last registration
    QSet<QByteArray> m_forwarded;                  // senders with the ids of their messages
    std::map<quint64, Waiting> m_waiting;          // oldest first
    quint64 m_last; // the number of the last message; a new run does not repeat those of an earlier one
    Store *m_store = nullptr;
    bool m_hasUnkept = false;
    QList<Packet> m_received;
    int m_heartbeats = 0; // that phones sent
};

} // namespace platform

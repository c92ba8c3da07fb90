/*
 * Plays the push channel with two servers: the dispatcher tells a phone the router's port, and the
 * router keeps the phone's line, on which it registers users, chats and joins squares. Incoming
 * packets pass through arrived(), which records them and picks the method by their command.
 * Outgoing messages pass through send() and handOver(), which numbers each one and keeps it in
 * m_waiting until the phone acknowledges it. m_phones ties each line to its registered users and
 * decides who counts as present.
 */
#include "platform/PushService.h"

#include "platform/PushMessages.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QStringDecoder>

#include <algorithm>

namespace platform {

namespace {

constexpr int heartbeatTime = 60'000;
// Bounds the record of received packets, not the messages that wait.
constexpr qsizetype kept = 1'000;
const QByteArray key = "a key of no use.";

Packet answerTo(const Packet &packet, const Packet &more = {})
{
    // Where both have an attribute, the one in more replaces the one set here.
    Packet answer{{"xns", packet["xns"]}, {"cmd", packet["cmd"]}, {"ret", "1"}, {"recvnotify", "1"}};
    answer.insert(more);
    return answer;
}

QString decoded(const QByteArray &content)
{
    QStringDecoder decoder("GB18030");
    return decoder(content);
}

} // namespace

PushService::PushService(QObject *parent)
    : QObject(parent), m_dispatcher(this), m_router(this), m_heartbeat(this)
{
    connect(&m_dispatcher, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket *socket = m_dispatcher.nextPendingConnection()) answerDispatcher(socket);
    });
    connect(&m_router, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket *socket = m_router.nextPendingConnection()) answerPhone(socket);
    });
    // The heartbeat is a length of 1 and a single zero byte. The loop runs over a copy of the
    // keys, because a write can end a connection and its handler then takes the line out of
    // m_phones.
    connect(&m_heartbeat, &QTimer::timeout, this, [this] {
        for (PushLine *line : m_phones.keys()) line->writeBytes(number(1) + '\0');
    });
}

bool PushService::listen(quint16 port)
{
    close();
    // The ports in use are remembered below, so that after close() a listen(0) comes back on the
    // same two and phones find the service where it was.
    if (!m_router.listen(QHostAddress::LocalHost, m_routerPort) ||
        !m_dispatcher.listen(QHostAddress::LocalHost, port ? port : m_port))
        return false;
    m_routerPort = m_router.serverPort();
    m_port = m_dispatcher.serverPort();
    m_heartbeat.start(heartbeatTime);
    return true;
}

void PushService::close()
{
    m_heartbeat.stop();
    // Closing a server only stops new connections. The accepted sockets are its children and have
    // to be aborted one by one.
    for (QTcpServer *server : {&m_dispatcher, &m_router}) {
        server->close();
        for (auto *socket : server->findChildren<QTcpSocket *>()) socket->abort();
    }
}

void PushService::answerDispatcher(QTcpSocket *socket)
{
    // The greeting is eight bytes, two numbers. Whatever packet follows, the answer is the
    // router's address.
    auto *line = new PushLine(socket, number(100) + number(0));
    connect(line, &PushLine::arrived, this, [this, line](const Packet &) {
        line->write({{"xns", "XNS_C2N"},
                     {"cmd", "CONNECT"},
                     {"errcode", "ok"},
                     {"ip", "127.0.0.1"},
                     {"port", QByteArray::number(m_routerPort)}});
    });
}

void PushService::answerPhone(QTcpSocket *socket)
{
    // This greeting hands over the key behind its length.
    auto *line = new PushLine(socket, number(0) + number(quint32(key.size())) + key);
    // A phone is known from its connection on but has no users until REGISTER_CLIENT, so no
    // message reaches it before that.
    m_phones.insert(line, {});
    connect(line, &PushLine::arrived, this, [this, line](const Packet &packet) { arrived(line, packet); });
    connect(socket, &QTcpSocket::disconnected, this, [this, line] {
        // The line leaves the table in any case; the notice is only for phones that still had a
        // user.
        if (!m_phones.take(line).isEmpty()) Q_EMIT noticed("push: a phone is gone");
    });
}

void PushService::arrived(PushLine *line, const Packet &packet)
{
    static const QHash<QByteArray, Answer> answers{{"REGISTER_CLIENT", &PushService::registerClient},
                                                   {"LOGOUT_CLIENT", &PushService::logout},
                                                   {"SEND_MSG", &PushService::chat},
                                                   {"Business_Send_Msg", &PushService::chat},
                                                   {"GET_ONLINE_USER", &PushService::online},
                                                   {"JOIN_SQUARE", &PushService::square},
                                                   {"QUIT_SQUARE", &PushService::square}};
    m_received << packet;
    // Drops the oldest half at once: packet 1001 leaves 501 in the record.
    if (m_received.size() > kept) m_received.remove(0, kept / 2);
    // A message type without a message is an acknowledgement and must be caught before the
    // commands.
    if (packet.contains("msgtype") && !packet.contains("msg")) return acknowledged(packet);
    // A command that is not in the table gives a null pointer and is passed over without an
    // answer.
    if (const Answer answer = answers.value(packet["cmd"])) (this->*answer)(line, packet);
}

void PushService::registerClient(PushLine *line, const Packet &packet)
{
    const QByteArray userId = packet["userid"];
    // A set, so one phone can hold several users and registering twice changes nothing.
    m_phones[line] << userId;
    line->write(answerTo(packet, {{"touid", userId}, {"appid", packet["appid"]}}));
    Q_EMIT noticed("push: registered " + userId);
    // Sends again what this user has not acknowledged, under the same msgid. The entries stay, so
    // the next registration repeats them until acknowledged() removes them.
    for (const auto &[place, waiting] : m_waiting)
        if (waiting.userId == userId) line->write(waiting.message);
}

void PushService::logout(PushLine *line, const Packet &packet)
{
    if (m_phones[line].remove(packet["userid"])) Q_EMIT noticed("push: logged out " + packet["userid"]);
}

// The sender learns that the message was taken; the receiver gets it when he is there. A receiver without a
// phone says the same back, so that nobody talks to a wall.
void PushService::chat(PushLine *line, const Packet &packet)
{
    // Squares share the command SEND_MSG with private chat; only xns tells them apart.
    if (packet["xns"] == "XNS_SQUARE_MSG") return squareMessage(line, packet);
    const bool isBusiness = packet["cmd"] == "Business_Send_Msg";
    if (!isBusiness) line->write(answerTo(packet, {{"msgid", packet["msgid"]}}));
    // When A writes to B and B has no phone, the receiver becomes A and the sender B, so A reads
    // his own words as coming from B.
    const bool isThere = users().contains(packet["touid"]);
    const QByteArray receiver = packet[isThere ? "touid" : "fromuid"];
    send({{"xns", "XNS_CHAT_MSG"},
          {"cmd", isBusiness ? "Business_Push_Msg" : "PUSH_MSG"},
          {"fromuid", packet[isThere ? "fromuid" : "touid"]},
          {"appid", packet["appid"]},
          {"fromAppid", packet["fromAppid"]},
          {"msgtype", "CHAT_MSG"},
          {"msg", wrapped(decoded(packet["msg"]))}},
         receiver);
}

void PushService::online(PushLine *line, const Packet &packet)
{
    QJsonArray ids;
    for (const QByteArray &userId : users()) ids << QString::fromUtf8(userId);
    line->write(answerTo(packet, {{"userids", QJsonDocument(ids).toJson(QJsonDocument::Compact)}}));
}

void PushService::square(PushLine *line, const Packet &packet)
{
    // The square comes into being with the first packet that names it. Joining is answered,
    // quitting is not.
    QSet<QByteArray> &members = m_squares[packet["squareid"]];
    if (packet["cmd"] == "QUIT_SQUARE") {
        members.remove(packet["userid"]);
        return;
    }
    members << packet["userid"];
    line->write(answerTo(packet, {{"squareid", packet["squareid"]}}));
}

void PushService::squareMessage(PushLine *, const Packet &packet)
{
    // Everybody in the square but the sender gets the message, each with a msgid of his own. The
    // text goes on as it came, without the decoding that chat() does.
    for (const QByteArray &member : m_squares.value(packet["squareid"]))
        if (member != packet["userid"])
            send({{"xns", "XNS_SQUARE_MSG"},
                  {"cmd", "PUSH_MSG"},
                  {"fromuid", packet["userid"]},
                  {"appid", packet["appid"]},
                  {"squareid", packet["squareid"]},
                  {"msgtype", "GROUP_MSG"},
                  {"msg", packet["msg"]}},
                 member);
}

void PushService::acknowledged(const Packet &packet)
{
    // The msgid is the one that handOver() gave out. An unknown one removes nothing.
    const auto found = std::find_if(m_waiting.begin(), m_waiting.end(), [&](const auto &entry) {
        return entry.second.message["msgid"] == packet["msgid"];
    });
    if (found != m_waiting.end()) m_waiting.erase(found);
}

void PushService::send(const Packet &message, const QByteArray &userId)
{
    // An empty user id means everybody who is registered at this moment; later arrivals do not get
    // the message.
    if (!userId.isEmpty()) return handOver(message, userId);
    for (const QByteArray &everybody : users()) handOver(message, everybody);
}

void PushService::handOver(const Packet &message, const QByteArray &userId)
{
    Packet whole = message;
    whole.insert({{"touid", userId}, {"reback", "1"}, {"recvnotify", "1"}});
    // The number makes the msgid unique for each receiver, "push-1", "push-2" and so on. It
    // replaces one that the message may have brought along.
    whole.insert("msgid", "push-" + QByteArray::number(++m_last));
    // Kept even if no phone has the user now, since registerClient() delivers it later. With
    // several phones, one acknowledgement settles it for all.
    m_waiting.emplace(m_last, Waiting{userId, whole});
    for (auto phone = m_phones.cbegin(); phone != m_phones.cend(); ++phone)
        if (phone->contains(userId)) phone.key()->write(whole);
}

QList<QByteArray> PushService::users() const
{
    // The set counts a user once even if he is on two phones, so send() does not hand him a
    // message twice.
    QSet<QByteArray> users;
    for (const QSet<QByteArray> &ofPhone : m_phones) users += ofPhone;
    return users.values();
}

QList<Packet> PushService::received(const QByteArray &command) const
{
    QList<Packet> found;
    for (const Packet &packet : m_received)
        if (command.isEmpty() || packet["cmd"] == command) found << packet;
    return found;
}

void PushService::cutAfter(qint64 bytes)
{
    // A copy of the keys again, for the same reason as in the heartbeat. Phones that connect later
    // are not limited.
    for (PushLine *line : m_phones.keys()) line->cutAfter(bytes);
}

} // namespace platform

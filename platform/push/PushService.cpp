/*
 * Runs the two servers of the push channel on the loopback. A phone first asks the dispatcher,
 * which names the router's port, and then registers its users on a line to the router. Packets
 * from that line pass through arrived, which takes acknowledgements out and hands commands to the
 * method that the answers table names. Outgoing messages go through post, which puts them into
 * m_waiting and writes them to the user's phones; they stay there until acknowledged and are sent
 * again when the user registers. Group members and some waiting messages are also saved in the
 * store.
 */
#include "platform/push/PushService.h"

#include "platform/push/PushMessages.h"
#include "platform/server/Loopback.h"
#include "platform/server/Store.h"

#include <QDateTime>
#include <QJsonArray>
#include <QJsonDocument>

#include <algorithm>

namespace platform {

namespace {

constexpr int heartbeatTime = 60'000;
constexpr qsizetype kept = 1'000; // received packets
constexpr quint32 welcome = 100;
const QByteArray key = "a key of no use.";

// Repeats the namespace and command of the request, so that the phone can tell what is answered;
// "more" adds fields or replaces these.
Packet answerTo(const Packet &packet, const Packet &more = {})
{
    Packet answer{{"xns", packet["xns"]}, {"cmd", packet["cmd"]}, {"ret", "1"}, {"recvnotify", "1"}};
    answer.insert(more);
    return answer;
}

// Talk, advertisements and red packets. The others are of the moment, and some hold a password.
bool outlastsTheRun(const Packet &message)
{
    return message["xns"] == "XNS_CHAT_MSG" || message["xns"] == "XNS_SQUARE_MSG" ||
           message.contains("ProductType");
}

// Latin-1 keeps bytes as they are, whatever their encoding.
QJsonObject keptForm(const Packet &message)
{
    QJsonObject attributes;
    for (const auto &[name, value] : message.asKeyValueRange())
        attributes[QString::fromLatin1(name)] = QString::fromLatin1(value);
    return attributes;
}

Packet keptPacket(const QJsonObject &attributes)
{
    Packet message;
    for (const QString &name : attributes.keys())
        message[name.toLatin1()] = attributes[name].toString().toLatin1();
    return message;
}

} // namespace

PushService::PushService(QObject *parent)
    : QObject(parent), m_dispatcher(this), m_router(this), m_heartbeat(this),
      m_last(quint64(QDateTime::currentMSecsSinceEpoch()) * 1'000)
{
    connect(&m_dispatcher, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket *socket = m_dispatcher.nextPendingConnection()) answerDispatcher(socket);
    });
    connect(&m_router, &QTcpServer::newConnection, this, [this] {
        while (QTcpSocket *socket = m_router.nextPendingConnection()) answerPhone(socket);
    });
    connect(&m_heartbeat, &QTimer::timeout, this, [this] {
        // keys() gives a copy, so the loop does not depend on m_phones staying as it is during the
        // writes.
        for (PushLine *line : m_phones.keys()) line->writeBytes(number(1) + '\0');
    });
}

bool PushService::listen(quint16 port)
{
    // Ends an earlier run of both servers first, as a server that already listens cannot be told
    // to listen again.
    close();
    // The port from last time survives close(), so listen(0) comes back on it; before the first
    // success it is 0 too, which leaves the choice of a free one.
    if (!listenOnLoopback(m_router) || !listenOnLoopback(m_dispatcher, port ? port : m_port)) return false;
    m_port = m_dispatcher.serverPort();
    m_heartbeat.start(heartbeatTime);
    return true;
}

void PushService::close()
{
    m_heartbeat.stop();
    for (QTcpServer *server : {&m_dispatcher, &m_router}) {
        server->close();
        // Closing a server only stops it from listening. The sockets it accepted are its children
        // and are ended here, and a phone's users then move to m_gone through the disconnected
        // signal.
        for (auto *socket : server->findChildren<QTcpSocket *>()) socket->abort();
    }
    // Saved at once, not by keepSoon: the destructor comes through here too, after which a queued
    // call would no longer run. A store given to keepIn therefore has to outlive this object.
    keep();
}

void PushService::keepIn(Store &store)
{
    m_store = &store;
    const QJsonObject kept = store.object("push", "chat"), groups = kept["groups"].toObject();
    for (const QJsonValue attributes : kept["waiting"].toArray()) {
        const Packet message = keptPacket(attributes.toObject());
        // Messages get new numbers in the order in which they were saved, so the oldest still
        // comes first. The receiver is read back from "touid", which post has put into each.
        m_waiting.emplace(++m_last, Waiting{message["touid"], message});
    }
    for (const QString &group : groups.keys())
        for (const QJsonValue member : groups[group].toArray())
            m_squares[group.toLatin1()] << member.toString().toLatin1();
}

// Once for all that a turn of the event loop has changed: the store writes its whole file.
void PushService::keepSoon()
{
    // The first change sets the flag and queues one keep(); further ones find it set and queue
    // nothing. Without a store the flag stays down.
    if (m_store && !std::exchange(m_hasUnkept, true))
        QMetaObject::invokeMethod(this, &PushService::keep, Qt::QueuedConnection);
}

void PushService::keep()
{
    // A queued call that comes after close() has already saved finds nothing to do.
    if (!std::exchange(m_hasUnkept, false)) return;
    QJsonArray waiting;
    for (const auto &[place, entry] : m_waiting)
        if (outlastsTheRun(entry.message)) waiting << keptForm(entry.message);
    QJsonObject groups;
    for (const auto &[group, members] : m_squares.asKeyValueRange()) {
        QJsonArray ids;
        for (const QByteArray &member : std::as_const(members)) ids << QString::fromLatin1(member);
        groups[QString::fromLatin1(group)] = ids;
    }
    m_store->put("push", "chat", QJsonObject{{"waiting", waiting}, {"groups", groups}});
}

// Any packet on this line is answered with the router's port. The line is not entered in m_phones,
// so it gets neither heartbeats nor messages.
void PushService::answerDispatcher(QTcpSocket *socket)
{
    auto *line = new PushLine(socket, number(welcome) + number(0));
    connect(line, &PushLine::arrived, this, [this, line](const Packet &) {
        line->write({{"xns", "XNS_C2N"},
                     {"cmd", "CONNECT"},
                     {"errcode", "ok"},
                     {"ip", "127.0.0.1"},
                     {"port", QByteArray::number(m_router.serverPort())}});
    });
}

void PushService::answerPhone(QTcpSocket *socket)
{
    auto *line = new PushLine(socket, number(0) + number(quint32(key.size())) + key);
    // The phone is known from here on, but without users until it registers one, so it gets
    // heartbeats and no messages yet.
    m_phones.insert(line, {});
    connect(line, &PushLine::heartbeat, this, [this] { ++m_heartbeats; });
    connect(line, &PushLine::arrived, this, [this, line](const Packet &packet) { arrived(line, packet); });
    connect(socket, &QTcpSocket::disconnected, this, [this, line] {
        // take() removes the line and returns its users in one step. They become the audience if
        // nobody else is registered.
        const QSet<QByteArray> users = m_phones.take(line);
        m_gone += users;
        if (!users.isEmpty()) Q_EMIT noticed("push: a phone is gone");
    });
}

// The one list of commands: arrived picks the method from it, and knowsCommand looks names up in
// it.
const QHash<QByteArray, PushService::Answer> &PushService::answers()
{
    static const QHash<QByteArray, Answer> all{{"REGISTER_CLIENT", &PushService::registerClient},
                                               {"LOGOUT_CLIENT", &PushService::logout},
                                               {"REGISTER_TOKEN", &PushService::token},
                                               {"REMOVE_TOKEN", &PushService::token},
                                               {"SEND_MSG", &PushService::chat},
                                               {"Business_Send_Msg", &PushService::chat},
                                               {"GET_ONLINE_USER", &PushService::online},
                                               {"JOIN_SQUARE", &PushService::square},
                                               {"QUIT_SQUARE", &PushService::square}};
    return all;
}

void PushService::arrived(PushLine *line, const Packet &packet)
{
    // Recorded before anything is decided, so received() also shows commands that are unknown or
    // dropped.
    m_received << packet;
    // Older packets go in blocks: the 1,001st makes the first 500 go, and 501 remain.
    if (m_received.size() > kept) m_received.remove(0, kept / 2);
    // A "msgtype" without a "msg" marks an acknowledgement, whatever command it carries, so this
    // has to come before the table is asked.
    if (packet.contains("msgtype") && !packet.contains("msg")) return acknowledged(packet);
    const Answer answer = answers().value(packet["cmd"]);
    // An unknown command gives a null pointer and is passed over without an answer. overhears is
    // asked only about commands in the table.
    if (answer && !overhears(packet["cmd"])) (this->*answer)(line, packet);
}

void PushService::registerClient(PushLine *line, const Packet &packet)
{
    const QByteArray userId = packet["userid"];
    m_phones[line] << userId;
    m_apps[userId] = packet["appid"];
    // Somebody is there again, so those who left earlier no longer count as the audience.
    m_gone.clear();
    Q_EMIT registered(userId);
    line->write(answerTo(packet, {{"touid", userId}, {"appid", packet["appid"]}}));
    Q_EMIT noticed("push: registered " + nameOf(userId));
    // Everything not yet acknowledged is sent, oldest first, even if it was written to a phone
    // before; a phone may therefore see the same "msgid" again.
    for (const auto &[place, waiting] : m_waiting)
        if (waiting.userId == userId) handOver(line, waiting.message);
}

// Serves both token commands; the presence of a "token" field picks the words, and no answer is
// written.
void PushService::token(PushLine *, const Packet &packet)
{
    const char *what = packet.contains("token") ? "push: device token of " : "push: no device token for ";
    Q_EMIT noticed(what + nameOf(packet["userid"]));
}

void PushService::logout(PushLine *line, const Packet &packet)
{
    // Only this user leaves the line; others on the same phone stay. He is not put into m_gone, as
    // he would be if the connection ended.
    if (m_phones[line].remove(packet["userid"]))
        Q_EMIT noticed("push: logged out " + nameOf(packet["userid"]));
}

// The sender learns that the message was taken; the receiver gets it when he is there.
void PushService::chat(PushLine *line, const Packet &packet)
{
    if (packet["xns"] == "XNS_SQUARE_MSG") return squareMessage(line, packet);
    const bool isBusiness = packet["cmd"] == "Business_Send_Msg";
    // Answered before the check for repeats, so that a sender who missed the first answer gets one
    // for the second try, while the message is passed on once. A business message gets no answer.
    if (!isBusiness) line->write(answerTo(packet, {{"msgid", packet["msgid"]}}));
    if (packet["touid"].isEmpty() || isRepeated(packet["fromuid"], packet["msgid"])) return;
    if (isPlayedHere(packet["touid"])) return Q_EMIT writtenTo(packet);
    post({{"xns", "XNS_CHAT_MSG"},
          {"cmd", isBusiness ? "Business_Push_Msg" : "PUSH_MSG"},
          {"fromuid", packet["fromuid"]},
          {"msgid", packet["msgid"]},
          {"appid", packet["appid"]},
          {"fromAppid", packet["fromAppid"]},
          {"msgtype", "CHAT_MSG"},
          {"msg", wrapped(textOfBody(packet["msg"]))}},
         packet["touid"]);
}

void PushService::online(PushLine *line, const Packet &packet)
{
    QJsonArray ids;
    for (const QByteArray &userId : users()) ids << QString::fromUtf8(userId);
    line->write(answerTo(packet, {{"userids", QJsonDocument(ids).toJson(QJsonDocument::Compact)}}));
}

void PushService::square(PushLine *line, const Packet &packet)
{
    QSet<QByteArray> &members = m_squares[packet["squareid"]];
    const bool joins = packet["cmd"] == "JOIN_SQUARE";
    // Only a real change is saved: joining while not yet a member, or quitting while one. Quitting
    // gets no answer.
    if (joins != members.contains(packet["userid"])) keepSoon();
    if (!joins) {
        members.remove(packet["userid"]);
        return;
    }
    members << packet["userid"];
    line->write(answerTo(packet, {{"squareid", packet["squareid"]}}));
}

void PushService::squareMessage(PushLine *line, const Packet &packet)
{
    line->write(answerTo(packet, {{"msgid", packet["msgid"]}, {"squareid", packet["squareid"]}}));
    // As in chat, a repeat is answered but not passed on. The sender stands in "userid" here, not
    // in "fromuid".
    if (isRepeated(packet["userid"], packet["msgid"])) return;
    Q_EMIT saidInGroup(packet);
    sendToGroup(packet["squareid"], {{"fromuid", packet["userid"]},
                                     {"msgid", packet["msgid"]},
                                     {"appid", packet["appid"]},
                                     {"msg", packet["msg"]}});
}

// Adding to the set and finding its size unchanged means the pair was there already. The sender is
// part of the entry, so two senders may use the same id. A message without an id never counts as
// repeated.
bool PushService::isRepeated(const QByteArray &sender, const QByteArray &messageId)
{
    const qsizetype before = m_forwarded.size();
    m_forwarded << sender + ' ' + messageId;
    return !messageId.isEmpty() && m_forwarded.size() == before;
}

int PushService::sendToGroup(const QByteArray &groupId, const Packet &message)
{
    Packet whole{
        {"xns", "XNS_SQUARE_MSG"}, {"cmd", "PUSH_MSG"}, {"squareid", groupId}, {"msgtype", "GROUP_MSG"}};
    // The caller's fields win over these. It should bring a "msgid": without one, post gives each
    // member's copy an id of its own.
    whole.insert(message);
    const QSet<QByteArray> others = m_squares.value(groupId) - QSet{message["fromuid"]};
    for (const QByteArray &member : others) post(whole, member);
    return int(others.size());
}

// The members of a group all get a message under the same id.
void PushService::acknowledged(const Packet &packet)
{
    // The id alone does not suffice, as one group message waits once for each member; the user has
    // to fit too. A second acknowledgement finds nothing and is ignored.
    const auto found = std::find_if(m_waiting.begin(), m_waiting.end(), [&](const auto &entry) {
        return entry.second.message["msgid"] == packet["msgid"] && entry.second.userId == packet["fromuid"];
    });
    if (found == m_waiting.end()) return;
    // Asked before the erase, which destroys the message. The saving itself runs later from the
    // event loop and so no longer sees the entry.
    if (outlastsTheRun(found->second.message)) keepSoon();
    m_waiting.erase(found);
}

void PushService::send(const Packet &message, const QByteArray &userId)
{
    if (!userId.isEmpty()) return post(message, userId);
    for (const QByteArray &everybody : audience()) post(message, everybody);
}

void PushService::post(const Packet &message, const QByteArray &userId)
{
    Packet whole = message;
    whole.insert({{"touid", userId}, {"reback", "1"}, {"recvnotify", "1"}});
    // Counted up even for a message that brings its own id, because the number is also its place
    // in m_waiting.
    ++m_last;
    if (message["msgid"].isEmpty()) whole["msgid"] = "push-" + QByteArray::number(m_last);
    if (outlastsTheRun(whole)) keepSoon();
    // Entered before any writing, so it waits whether or not a phone is there. A user on two
    // phones gets it on both, and one acknowledgement settles it.
    m_waiting.emplace(m_last, Waiting{userId, whole});
    for (auto phone = m_phones.cbegin(); phone != m_phones.cend(); ++phone)
        if (phone->contains(userId)) handOver(phone.key(), whole);
}

void PushService::handOver(PushLine *line, const Packet &message)
{
    // A failed write only leaves out the signal; a message from m_waiting stays there for the next
    // registration.
    if (line->write(message)) Q_EMIT handedOver(message);
}

QList<QByteArray> PushService::users() const
{
    // A set, so that a user on several phones is listed once; the order of the result is not
    // fixed.
    QSet<QByteArray> users;
    for (const QSet<QByteArray> &ofPhone : m_phones) users += ofPhone;
    return users.values();
}

int PushService::waiting(const QByteArray &userId) const
{
    return int(std::ranges::count(m_waiting, userId, [](const auto &entry) { return entry.second.userId; }));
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
    for (PushLine *line : m_phones.keys()) line->cutAfter(bytes);
}

} // namespace platform

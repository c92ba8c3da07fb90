/*
 * Speaks with the push server for a list of users: it registers them and logs them out, sends
 * packets and heartbeats, and hands arriving packets to m_owner. Arriving bytes gather in
 * m_received, and takeTurn() works them off in short turns. What is sent goes through SendData(),
 * which drops the connection when a write fails. InitSocketEnv() starts the work and ExitSystem()
 * ends it and forgets the users, after which it can be started again.
 */
#include "BaseCommunication.h"

#include "PacketRegistry.h"
#include "PushLog.h"

#include <QDateTime>
#include <kit/Clock.h>
#include <kit/Log.h>

using PacketRegistry::GetCommand;
using PacketRegistry::SetCommand;

namespace {

constexpr int turnLength = 8; // milliseconds: half a frame of the window

const char g_Version[] = "V1.0.0-20141224-16:30";
constexpr qsizetype longestHost = 31;

void tellConsole(const char *what)
{
    const QString now = QDateTime::currentDateTime().toString(u"[yyyy-MM-dd HH:mm:ss]"_s);
    qCInfo(moduleLog, "%s %s", qUtf8Printable(now), what);
}

void copy(quint64 from, quint64 to, std::initializer_list<const char *> keys)
{
    for (const char *key : keys) SetCommand(to, key, GetCommand(from, key));
}

// Lengths only: what a frame holds never reaches the log.
void logBadPacket(QByteArrayView body)
{
    // The text begins after the leading number, and qMin keeps sliced() within a body shorter than
    // that. The logged length counts the closing zero: "abc" gives 4.
    const QByteArrayView text = body.sliced(qMin(body.size(), PushFrames::numberSize));
    const auto length = std::find(text.begin(), text.end(), '\0') - text.begin();
    pushLog("OnReceivedData fail strlen:%lld,htonl:%u", qlonglong(length) + 1, PushFrames::numberIn(body));
}

} // namespace

BaseCommunication::BaseCommunication(Owner owner, QObject *parent)
    : QObject(parent), m_owner(std::move(owner))
{
    // Both timers fire once for each start, so an attempt or a turn comes only when it has been
    // asked for.
    m_pause.setSingleShot(true);
    connect(&m_pause, &QTimer::timeout, this, &BaseCommunication::attempt);
    m_nextTurn.setSingleShot(true);
    connect(&m_nextTurn, &QTimer::timeout, this, &BaseCommunication::takeTurn);
}

BaseCommunication::~BaseCommunication() { closeConnection(); }

int BaseCommunication::InitSocketEnv(const QString &host, int port, const QByteArray &userId,
                                     const QByteArray &appId)
{
    // Both refusals come before anything is changed, so a second start leaves the running one as
    // it is. The limit counts UTF-8 bytes, not characters.
    if (!m_stopped) return -1;
    if (host.toUtf8().size() > longestHost) {
        qCWarning(moduleLog, "the push server's name is too long: %s", qUtf8Printable(host));
        return -1;
    }
    m_stopped = false;
    m_object = quint32(PacketRegistry::newId());
    pushLog("so start ip:%s,port:%d,usrid:%s,appid:%s,version:%s", qUtf8Printable(host), port,
            userId.constData(), appId.constData(), g_Version);
    m_host = host;
    m_port = port;
    // AddApp() may have listed this user before the start, and he must not stand there twice.
    if (!m_users.contains(AppInfo{userId, appId})) m_users.append({userId, appId});
    startOver(m_patience.beforeStart);
    return 0;
}

void BaseCommunication::ExitSystem()
{
    // Sets the mark and reads its old value in one step, so a second call ends here.
    if (std::exchange(m_stopped, true)) return;
    pushLog(" object %u,exit sysytem", m_object);
    // Without this, a waiting attempt could still fire after the exit.
    m_pause.stop();
    closeConnection();
    pushLog(" object2 %u,exit sysytem", m_object);
    m_users.clear();
    m_gone.clear();
}

void BaseCommunication::restart()
{
    if (!m_stopped) startOver(m_patience.beforeStart);
}

qint64 BaseCommunication::connectedFor() const { return m_connected ? m_since.msecsTo(Clock::now()) : 0; }

int BaseCommunication::AddApp(const QByteArray &userId, const QByteArray &appId)
{
    pushLog("ios call AddApp uid:%s,app:%s,reg:0", userId.constData(), appId.constData());
    const AppInfo user{userId, appId};
    // The user is listed even without a connection. A result of 0 says that nothing was sent, not
    // that he was refused.
    if (!m_users.contains(user)) m_users.append(user);
    // From here on his packets are delivered again.
    m_gone.remove(userId);
    return m_connected ? SendSingleRegistPacket2(user, "REGISTER_CLIENT") : 0;
}

int BaseCommunication::RemoveApp(const QByteArray &userId, const QByteArray &appId)
{
    pushLog("ios call RemoveApp uid:%s,app:%s,reg:0", userId.constData(), appId.constData());
    const AppInfo user{userId, appId};
    m_users.removeAll(user);
    // Noted before the logout is sent, so that a packet still on its way to him is already held
    // back by isForSomebodyGone().
    m_gone.insert(userId);
    return m_connected ? SendSingleRegistPacket2(user, "LOGOUT_CLIENT") : 0;
}

// Builds the packet, sends it and destroys it whether or not the sending worked. Gives 1 when it
// was sent, and 0 when no packet could be made or the write failed.
int BaseCommunication::SendSingleRegistPacket2(const AppInfo &user, const char *command, bool again)
{
    const quint64 packet = PacketRegistry::CreatePacket();
    if (!packet) return 0;
    for (const auto &[key, value] : {std::pair<const char *, QByteArray>{"xns", "XNS_ROUTER"},
                                     {"cmd", command},
                                     {"userid", user.userId},
                                     {"appid", user.appId},
                                     {"clienttype", "1"},
                                     {"reback", "1"}})
        SetCommand(packet, key, value);
    if (again) SetCommand(packet, "auto", "1");
    const int sent = SendPacket2(packet);
    PacketRegistry::DestroyPacket(packet);
    return sent;
}

// The packet stays the caller's: it is not destroyed here, sent or not.
int BaseCommunication::SetPacket(quint64 packet) { return m_connected ? SendPacket2(packet) : 0; }

// A heartbeat is a body of one zero byte, as SendData() turns an empty body away.
int BaseCommunication::SendHeartBeat() { return m_connected ? SendData(QByteArray(1, '\0')) : 0; }

int BaseCommunication::SendPacket2(quint64 packet)
{
    const QByteArray body = PacketRegistry::get_data_from_packet(packet);
    if (body.isEmpty()) return 0;
    pushLog("get_data_from_packet succend object%u,packdid:%u, len:%lld,xns:%s,cmd:%s,msgid:%s", m_object,
            quint32(packet), qlonglong(body.size()), GetCommand(packet, "xns").constData(),
            GetCommand(packet, "cmd").constData(), GetCommand(packet, "msgid").constData());
    return SendData(body);
}

int BaseCommunication::SendData(const QByteArray &body)
{
    if (body.isEmpty() || !m_connection) return 0;
    if (m_connection->MyWriteO(PushFrames::framed(body), m_patience.write)) return 1;
    // Logged before the drop, because the text of the error is taken from the connection.
    sendFailed(body.size());
    dropConnection();
    return 0;
}

void BaseCommunication::sendFailed(qint64 size)
{
    pushLog(" send date fail object%u,%s,nRet:-1,nsize:%lld", m_object, m_connection->error().constData(),
            size);
}

void BaseCommunication::wait_data_arrive()
{
    connect(m_connection, &PushConnection::ended, this, &BaseCommunication::connectionEnded);
    connect(m_connection, &PushConnection::arrived, this, [this] {
        m_received.append(m_connection->takeAll());
        // When a turn is already planned, the new bytes just join the queue and that turn reaches
        // them in their order.
        if (!m_nextTurn.isActive()) takeTurn();
    });
    // Comes last, so that both signals already have their receivers when the reading begins.
    m_connection->receive(m_patience.silence);
}

// A thousand messages that have waited come at once, and each is saved: the window draws in between.
void BaseCommunication::takeTurn()
{
    if (!OnReceivedData(QDeadlineTimer(turnLength, Qt::PreciseTimer))) dropConnection();
}

void BaseCommunication::connectionEnded(PushConnection::End reason)
{
    m_connected = false; // what has arrived is still handed on, without an acknowledgement
    // A planned turn means that frames may still be waiting. They are handled now without a time
    // limit, and the result can be ignored because the connection is dropped below in any case.
    if (m_nextTurn.isActive()) OnReceivedData(QDeadlineTimer::Forever);
    if (!m_connection) return; // a receiver has closed it
    const QByteArray error = m_connection->error();
    switch (reason) {
    case PushConnection::End::Silence:
        pushLog(" wait_data_arrive fail object %u, %s,socket:%d", m_object, error.constData(),
                int(m_connection->descriptor()));
        break;
    case PushConnection::End::Closed:
        pushLog(" wait_data_arrive read fail2 object %u,%s,ret:0", m_object, error.constData());
        break;
    case PushConnection::End::Stalled:
        // For a stalled write, the size in the log is what has not gone out yet.
        sendFailed(m_connection->unsent());
        break;
    case PushConnection::End::Failure:
        pushLog(" wait_data_arrive read fail object %u,%s", m_object, error.constData());
    }
    dropConnection();
}

// False when the connection is of no use any more.
bool BaseCommunication::OnReceivedData(QDeadlineTimer turn)
{
    // The time is checked between frames, not within one. If a single packet takes its receiver 20
    // milliseconds, the turn of 8 ends after that packet.
    while (!turn.hasExpired()) switch (m_received.next()) {
        case FrameSplitter::Found::Nothing:
            // No further turn is planned here; the next arriving bytes start one.
            return true;
        case FrameSplitter::Found::Heartbeat:
            tellConsole("Detect packet arrived!");
            break;
        // A broken stream ends the connection, whereas a bad packet is only logged and the next
        // frame is tried.
        case FrameSplitter::Found::BrokenStream:
            pushLog("OnReceivedData fail ntohl:%u,htonl:%u", m_received.announcedLength(),
                    m_received.announcedLength());
            return false;
        case FrameSplitter::Found::BadPacket:
            logBadPacket(m_received.body());
            break;
        case FrameSplitter::Found::Packet:
            if (!OnReceivedPacket(m_received.body())) return false;
        }
    // The time is up and frames may be left. A wait of 0 lets the event loop do its other work
    // first. If a receiver has closed the connection meanwhile, no turn follows.
    if (m_connection) m_nextTurn.start(0);
    return true;
}

bool BaseCommunication::OnReceivedPacket(QByteArrayView body)
{
    const quint64 packet = PacketRegistry::set_packet(body);
    const QByteArray xns = GetCommand(packet, "xns"), cmd = GetCommand(packet, "cmd");
    pushLog("OnReceivedData succeed packdid:%u,xns:%s,cmd:%s,msgid:%s", quint32(packet), xns.constData(),
            cmd.constData(), GetCommand(packet, "msgid").constData());
    // A packet without both names is not delivered, and the false returned for it makes the
    // callers give up the connection.
    const bool whole = !xns.isEmpty() && !cmd.isEmpty();
    if (xns == "XNS_ROUTER" && cmd == "REGISTER_CLIENT")
        tellConsole(GetCommand(packet, "ret") == "1" ? "注册成功！" : "注册失败,尝试一次！");
    if (whole && GetCommand(packet, "recvnotify") == "1" && !isForSomebodyGone(packet)) deliver(packet);
    // The owner may have destroyed the packet during deliver(), so it is looked up before it is
    // destroyed here.
    if (PacketRegistry::holds(packet)) PacketRegistry::DestroyPacket(packet);
    return whole;
}

// It was on its way when the user left. Unacknowledged, it waits for his return.
bool BaseCommunication::isForSomebodyGone(quint64 packet) const
{
    // Only a packet that asks for an acknowledgement is held back, as leaving one out means
    // nothing for the others.
    return GetCommand(packet, "reback") == "1" && m_gone.contains(GetCommand(packet, "touid"));
}

void BaseCommunication::deliver(quint64 packet)
{
    // A packet that the owner turns down gets no acknowledgement.
    if (!m_owner(packet)) return tellConsole("handle failded！");
    if (PacketRegistry::holds(packet)) SendAckPacket2(packet); // else the owner has settled it
}

// Gives 1 when the answer was sent, and also when the packet asked for none. Gives 0 without a
// connection, without a new packet or after a failed write. The received packet is only read; the
// answer is a packet of its own and is destroyed here.
int BaseCommunication::SendAckPacket2(quint64 packet)
{
    if (!m_connected) {
        pushLog("SendAckPacket2 fail ulPackid :%u,", quint32(packet));
        return 0;
    }
    if (GetCommand(packet, "reback") != "1") return 1;
    const quint64 answer = PacketRegistry::CreatePacket();
    if (!answer) return 0;
    copy(packet, answer, {"xns", "cmd", "msgtype", "appid"});
    // Sender and receiver change places: a packet from "0" to "42" is answered from "42" to "0".
    SetCommand(answer, "fromuid", GetCommand(packet, "touid"));
    SetCommand(answer, "touid", GetCommand(packet, "fromuid"));
    // These two are copied only when they hold something, so the answer carries no empty fields
    // for them.
    for (const char *key : {"ProductType", "ProductSecondType"})
        if (!GetCommand(packet, key).isEmpty()) copy(packet, answer, {key});
    // The sender decides how the answer names the message: for "0" it repeats msgid and spnum, for
    // another sender such as "7" it repeats packid and sets three marks to "1".
    if (GetCommand(packet, "fromuid") == "0") {
        copy(packet, answer, {"msgid", "spnum"});
    } else {
        copy(packet, answer, {"packid"});
        for (const char *key : {"online", "recvnotify", "ack"}) SetCommand(answer, key, "1");
    }
    pushLog("SendAckPacket2,xns:%s,cmd:%s,msgid:%s", GetCommand(answer, "xns").constData(),
            GetCommand(answer, "cmd").constData(), GetCommand(answer, "msgid").constData());
    const int sent = SendPacket2(answer);
    PacketRegistry::DestroyPacket(answer);
    return sent;
}

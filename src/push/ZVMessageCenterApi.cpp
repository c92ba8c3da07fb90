/*
 * Runs the push channel for the app. An incoming packet becomes a message in receive and is freed;
 * handOut then checks who sent it and passes it to the handler of its type, the delegate and the
 * notification center, after which it is acknowledged if it asked for that. Outgoing commands are
 * built, sent and freed in send. A timer keeps up the heartbeats, and the return of the network
 * restarts the client unless its connection is still young.
 */
#include "ZVMessageCenterApi.h"

#include "PacketRegistry.h"
#include "PushLog.h"

#include <QCoreApplication>
#include <kit/Log.h>
#include <kit/NotificationCenter.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/Reachability.h>
#include <kit/text/Values.h>
#include <session/SessionNames.h>

namespace {

constexpr int heartbeat = 10'000;
// The monitor may notice the return of the network later than the client: a connection that is younger than
// this was made after it, and stays.
constexpr int youngConnection = 10'000;

// It logs a phone in, raises alerts, opens addresses.
bool isOrder(const ZVMessageEntity &message)
{
    const QStringView type = message.msgtype;
    return type == u"USER_MSG" || type == u"BUSI_MSG" || type == u"UP_MSG" ||
           (message.xns == u"XNS_CLIENT_MSG" && type != u"SQUARE_MSG");
}

// The push service vouches for "fromuid".
bool isFromPlatform(const ZVMessageEntity &message)
{
    // An empty sender counts as the platform only if the packet carried none. Bytes that could not
    // be decoded also give an empty text, and must not pass for it.
    return (message.fromuid.isEmpty() && !message.hasUnreadableSender) || message.fromuid == u"0";
}

} // namespace

ZVMessageCenterApi &ZVMessageCenterApi::shareInstance()
{
    static ZVMessageCenterApi center;
    return center;
}

ZVMessageCenterApi::ZVMessageCenterApi()
{
    m_pSock.SetBlockCallbackFunc([this](quint64 packet) { receive(packet); });
    PushLog::open();
    connect(&m_timer, &ClockTimer::fired, this, &ZVMessageCenterApi::handleTimer);
    connect(&Reachability::instance(), &Reachability::returned, this, &ZVMessageCenterApi::hostReturned);
    // The queued connection posts the notification from the event loop, after the client has
    // finished the work in which it emitted the signal.
    const auto announce = [this](auto change, NotificationName name) {
        connect(
            &client(), change, this, [name] { NotificationCenter::instance().post(name); },
            Qt::QueuedConnection);
    };
    announce(&BaseCommunication::registered, Notifications::pushRegistered);
    announce(&BaseCommunication::ended, Notifications::pushEnded);
    qAddPostRoutine([] { // sockets do not outlive the application object
        shareInstance().closeSocket();
        // Comes after the closing, so that lines logged by it still reach the file.
        PushLog::flush();
    });
}

int ZVMessageCenterApi::StartwithServer(const QString &server, const QString &port, const QString &userId,
                                        const QString &appId)
{
    // Nothing is stored in this case, so a later start still uses the values given before.
    if (userId.isEmpty() || appId.isEmpty()) {
        Alert::show(u"温馨提示"_s, u"链接数据失败，请检查网络"_s, {u"确认"_s});
        return -1;
    }
    initwithServer(server, port, userId, appId);
    return start();
}

void ZVMessageCenterApi::initwithServer(const QString &server, const QString &port, const QString &userId,
                                        const QString &appId)
{
    m_server = server;
    m_port = port;
    m_userid = userId;
    m_appid = appId;
    if (!server.isEmpty()) Reachability::instance().watch(watchedHost());
}

int ZVMessageCenterApi::start()
{
    const int result = m_pSock.InitSocketEnv(m_server, int(Values::integer(m_port)), m_userid, m_appid);
    if (!m_timer.isActive()) m_timer.start(heartbeat, true);
    // The timer above runs whatever the result, but only a start that gave 0 lets hostReturned
    // restart the client.
    m_isRun = result == 0;
    return result;
}

void ZVMessageCenterApi::closeSocket()
{
    m_pSock.CloseSocket();
    m_timer.stop();
}

void ZVMessageCenterApi::hostReturned(const QString &host)
{
    // A connection aged 3,000 stays; one aged 10,000, or none at all, is restarted if the returned
    // host is the watched one.
    const bool isYoung = client().isConnected() && client().connectedFor() < youngConnection;
    if (m_isRun && !isYoung && host == watchedHost()) client().restart();
}

void ZVMessageCenterApi::RegisterCallBackForKey(const QString &messageType, Handler handler)
{
    // A second handler for the same type replaces the first; an empty type or an empty handler
    // changes nothing.
    if (!messageType.isEmpty() && handler) m_callbackDictionary.insert(messageType, std::move(handler));
}

void ZVMessageCenterApi::receive(quint64 packet)
{
    auto message = ZVMessageEntity::InitWithXns(
        [packet](const char *key) { return socket_api::GetCommandNS(packet, key); });
    // The raw bytes tell a sender that is absent from one that failed to decode. They must be read
    // before the packet is destroyed.
    message.hasUnreadableSender =
        message.fromuid.isEmpty() && !PacketRegistry::GetCommand(packet, "fromuid").isEmpty();
    socket_api::DestroyPacket(packet);
    // Cleared before anything is called, so that withholdAcknowledgement, called while this
    // message is handed out, holds back this one acknowledgement and not the next.
    m_isWithheld = false;
    handOut(message);
    // Upgrade notices and ignored orders leave handOut early, yet are acknowledged like the rest.
    if (message.reback == u"1" && !m_isWithheld) sendRebackandToid(message);
}

void ZVMessageCenterApi::sendRebackandToid(const ZVMessageEntity &message)
{
    // Sender and receiver change places: the message's touid becomes fromuid, and the answer goes
    // to "0", the number by which isFromPlatform knows the platform.
    send({{"xns", message.xns},
          {"msgtype", message.msgtype},
          {"cmd", message.cmd},
          {"fromuid", message.touid},
          {"ProductType", message.productType},
          {"ProductSecondType", message.productSecondType},
          {"touid", "0"},
          {"appid", m_appid},
          {"msgid", message.msgid}});
}

// Outside of XNS_CLIENT_MSG come talk and the answers to what this phone has sent: they are shown, whoever
// they name.
void ZVMessageCenterApi::handOut(const ZVMessageEntity &message)
{
    // A USER_MSG from "0" reaches its handler, the delegate and the notification. From "17" it
    // skips the handler, where it would act as an order, but is still shown by the other two
    // unless its xns is XNS_CLIENT_MSG and it is no talk. An UP_MSG from "17" is dropped.
    const bool isUpgrade = message.msgtype == u"UP_MSG";
    if (!isOrder(message) || isFromPlatform(message)) {
        // The table gives a copy, so a handler may register another for its own type while it
        // runs.
        if (const Handler handler = m_callbackDictionary.value(message.msgtype)) handler(message);
        if (isUpgrade) return m_upgrade.check(message);
    } else if (isUpgrade || (message.xns == u"XNS_CLIENT_MSG" && !message.isTalk())) {
        qCWarning(moduleLog, "a message that only the platform may send names a user, and was ignored");
        return;
    }
    // A delegate that was destroyed has become null here, and an object of another class fails the
    // cast; both are passed over.
    if (auto *delegate = dynamic_cast<ZVMessageCenterDelegate *>(m_delegate.data()))
        delegate->ZVMessageCenterMessage(message);
    NotificationCenter::instance().post(Notifications::pushMessage, {},
                                        {{u"message"_s, QVariant::fromValue(message)}});
}

int ZVMessageCenterApi::send(Attributes attributes)
{
    const quint64 packet = PacketRegistry::CreatePacket();
    if (!packet) return 0;
    for (const auto &[key, value] : attributes)
        if (qstrcmp(key, "msg") == 0)
            socket_api::SetCommandNS(packet, key, value);
        else
            socket_api::SetCommand(packet, key, value);
    const bool sent = m_pSock.SendPacket(packet);
    // The packet is this method's own from creation on, and is freed whether or not it was sent.
    socket_api::DestroyPacket(packet);
    return sent ? 1 : 0;
}

// Messages through the platform's router into the app, against two bare sockets that move the same frames.
#include "Measure.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QTemporaryDir>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <platform/push/PushMessages.h>
#include <platform/push/PushService.h>
#include <push/PushLog.h>
#include <push/ZVMessageCenterApi.h>
#include <unistd.h>

using platform::Packet;

namespace {

// The odd number of runs gives the sorted ratios a true middle. 7 runs of 10,000 are the 70,000
// messages in the memory measure's name. Patience is in milliseconds.
constexpr int messages = 10'000, messageSize = 500, runs = 7, patience = 60'000;
const QByteArray user = "3f2b8c1e-5a47-4d09-b6e3-90c1d7a4f258";

// A document in Chinese and Latin letters, as the platform wraps it.
Packet message()
{
    // body(0) shows how much room the title and the wrapping take, and the content gets the rest
    // of messageSize: if they took 180, 320 letters would follow.
    const auto body = [](qsizetype letters) {
        return platform::wrapped(
            uR"({"Title":"%1","Content":"%2"})"_s.arg(QString(60, u'闻'), QString(letters, u'x')));
    };
    return {{"xns", "XNS_CLIENT_MSG"},
            {"cmd", "PUSH_MSG"},
            {"fromuid", "0"},
            {"msgtype", "MEASURE"},
            {"msg", body(messageSize - body(0).size())}};
}

// Two connected loopback sockets with nothing but the system behind them.
class BareSockets
{
public:
    BareSockets()
    {
        // The port stays 0, so the system picks a free one. getsockname then writes it into the
        // same address, which connect uses; that is why the calls below must keep their order.
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        auto *address = reinterpret_cast<sockaddr *>(&place);
        socklen_t size = sizeof place;
        const int listener = socket(AF_INET, SOCK_STREAM, 0), on = 1;
        m_phone = socket(AF_INET, SOCK_STREAM, 0);
        if (bind(listener, address, size) || listen(listener, 1) || getsockname(listener, address, &size) ||
            connect(m_phone, address, size))
            qFatal("no loopback connection");
        // connect has returned before this accept, though both run in one thread: the listener's
        // queue holds the connection until it is fetched. The listener can then be closed without
        // touching it.
        m_router = accept(listener, nullptr, nullptr);
        close(listener);
        // Without this the system may hold a small write back until earlier bytes are
        // acknowledged, and the comparison would measure that delay.
        for (const int end : {m_phone, m_router}) setsockopt(end, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    }
    ~BareSockets()
    {
        close(m_phone);
        close(m_router);
    }

    // Takes the frames by value, because move receives into the same bytes it has sent from. After
    // each trip they hold the same content and can be sent again.
    void exchange(QByteArray frame, QByteArray answer) const
    {
        for (int count = 0; count < messages; ++count) {
            move(frame, m_router, m_phone);
            move(answer, m_phone, m_router);
        }
    }

private:
    static void move(QByteArray &bytes, int from, int to)
    {
        // Writes and reads in one thread, so a frame must fit into the socket's buffer, as these
        // small ones do; a larger one would block the write with nobody reading. MSG_WAITALL makes
        // recv wait for the whole frame instead of returning with a part.
        const auto size = size_t(bytes.size());
        if (write(from, bytes.data(), size) != bytes.size() ||
            recv(to, bytes.data(), size, MSG_WAITALL) != bytes.size())
            qFatal("a bare frame was lost");
    }

    int m_phone, m_router;
};

// The message centre, registered with a router of its own.
class Channel
{
public:
    Channel()
    {
        if (!m_router.listen()) qFatal("the router does not start");
        ZVMessageCenterApi &center = ZVMessageCenterApi::shareInstance();
        // The key is the msgtype that message() sets. Only entities whose body is an array count,
        // so one that comes out otherwise leaves push() short of its number until patience ends
        // the program.
        center.RegisterCallBackForKey(u"MEASURE"_s, [this](const ZVMessageEntity &entity) {
            m_entities += entity.msgBodyArr.isArray();
        });
        center.StartwithServer(u"127.0.0.1"_s, QString::number(m_router.port()), user, user);
        // Messages are addressed to the user, so the first push has to wait until the router knows
        // them.
        runUntil([this] { return !m_router.users().isEmpty(); });
    }
    // Runs before the members are destroyed, so the message centre lets go of the connection while
    // the router still exists.
    ~Channel() { ZVMessageCenterApi::shareInstance().closeSocket(); }

    // Until all have become entities, are acknowledged and stand in the log.
    void push(int count)
    {
        const Packet packet = message();
        m_entities = 0;
        for (int sent = 0; sent < count; ++sent) m_router.send(packet, user);
        runUntil([&] { return m_entities == count && m_router.waiting() == 0; });
        // Within push(), so that writing the log belongs to the measured time.
        PushLog::flush();
    }

    // The bytes of one message and of its acknowledgement.
    std::pair<QByteArray, QByteArray> frames()
    {
        // Taken from the signal and not from message(), so that the bare sockets move what the
        // router really hands over. The last packet received is the acknowledgement, since push(1)
        // returns only when none is waiting.
        Packet sent;
        const auto watch = QObject::connect(&m_router, &platform::PushService::handedOver,
                                            [&](const Packet &packet) { sent = packet; });
        push(1);
        // The lambda writes into a local of this method; left connected, the next push would write
        // into a variable that is gone.
        QObject::disconnect(watch);
        return {platform::frameOf(sent), platform::frameOf(m_router.received().last())};
    }

private:
    static void runUntil(const std::function<bool()> &done)
    {
        for (const QDeadlineTimer deadline(patience); !done();) {
            if (deadline.hasExpired()) qFatal("the push channel is stuck");
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        }
    }

    platform::PushService m_router;
    int m_entities = 0;
};

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const QCoreApplication application(argc, argv);
    Channel channel;
    const BareSockets bare;
    const auto frames = channel.frames();
    channel.push(messages); // buffers take their size

    const double memory = Measure::memory();
    std::vector<double> ratios; // of neighbouring runs, which share the machine's load
    // If the channel takes 0.9 s and the bare sockets 0.3 s, the ratio is 3. Of the seven sorted
    // ratios the fourth counts, so up to three disturbed runs can't push it beyond the range of
    // the others.
    for (int run = 0; run < runs; ++run)
        ratios.push_back(Measure::median(1, [&] { channel.push(messages); }) /
                         Measure::median(1, [&] { bare.exchange(frames.first, frames.second); }));
    std::sort(ratios.begin(), ratios.end());
    const bool isFast =
        Measure::keeps("push: 10,000 acknowledged messages against bare sockets", ratios[runs / 2], 4);
    // Measured even if the speed failed, so that one run of the program tells both results.
    const bool isFlat = Measure::keeps("push: memory grown over 70,000 further messages",
                                       Measure::memory() - memory, 5, "MB");
    return isFast && isFlat ? 0 : 1;
}

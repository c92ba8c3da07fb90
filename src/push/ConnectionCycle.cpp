// How a connection comes about: dispatcher, router, registration, and again from the start after a failure.
#include "BaseCommunication.h"
#include "CCmdPacket.h"
#include "PushLog.h"

#include <kit/Clock.h>

namespace {

constexpr qsizetype greetingSize = 8;
constexpr quint32 welcome = 100;
constexpr int skippedHeartbeats = 2;
constexpr quint32 longestPiece = 65'536;

void logAnswer(const PushConnection &connection, const char *what, const QByteArray &value)
{
    pushLog("ReadDataFromC2N  fail %s,%s:%s", connection.error().constData(), what, value.constData());
}

} // namespace

void BaseCommunication::startOver(int pause)
{
    closeConnection();
    if (!m_stopped) m_pause.start(pause);
}

void BaseCommunication::dropConnection() { startOver(m_patience.pause); }

void BaseCommunication::closeConnection()
{
    m_received.clear();
    m_nextTurn.stop();
    if (m_connection) {
        m_connection->close();
        m_connection->deleteLater(); // it may be the one that is telling us
        m_connection = nullptr;
    }
    m_connected = false;
    if (std::exchange(m_isAnnounced, false)) Q_EMIT ended();
}

void BaseCommunication::attempt()
{
    pushLog(" start c2n object%u,ip %s,port:%d", m_object, qUtf8Printable(m_host), m_port);
    ConnectC2N();
}

void BaseCommunication::greet(const QString &host, int port, Greeted greeted)
{
    closeConnection();
    m_connection = new PushConnection(this);
    m_connection->MyConnectO(host, port, m_patience.connect, [=, this](bool connected) {
        if (!connected) return dropConnection();
        if (!m_connection->MyWriteO(QByteArray(greetingSize, '\0'), m_patience.write)) return greeted({});
        m_connection->MyReadO(greetingSize, m_patience.read, greeted);
    });
}

void BaseCommunication::ConnectC2N()
{
    greet(m_host, m_port, [this](const std::optional<QByteArray> &answer) {
        if (!answer || answer->size() < greetingSize || PushFrames::numberIn(*answer) != welcome)
            return dropConnection();
        CCmdPacket request("XNS_C2N", "CONNECT");
        request.PutAttrib("c2nip", m_host.toUtf8());
        if (!m_connection->MyWriteO(PushFrames::framed(request.GetData()), m_patience.write))
            return dropConnection();
        ReadDataFromC2N(skippedHeartbeats);
    });
}

void BaseCommunication::ReadDataFromC2N(int heartbeats)
{
    const auto tooShort = [this](const QByteArray &bytes) {
        logAnswer(*m_connection, "len", QByteArray::number(bytes.size()));
        dropConnection();
    };
    m_connection->MyReadO(PushFrames::numberSize, m_patience.read, [=, this](const QByteArray &length) {
        const quint32 size = PushFrames::numberIn(length);
        if (size < 1 || size > PushFrames::longestBody) return tooShort(length);
        m_connection->MyReadO(size, m_patience.read, [=, this](const QByteArray &body) {
            if (body.size() < size) return tooShort(body);
            if (size == 1 && heartbeats > 0) return ReadDataFromC2N(heartbeats - 1);
            routerFound(body);
        });
    });
}

void BaseCommunication::routerFound(const QByteArray &body)
{
    const CCmdPacket answer(body);
    if (answer.GetXns() != "XNS_C2N" || answer.GetCmd() != "CONNECT") {
        logAnswer(*m_connection, "xns", answer.GetXns() + ",cmd:" + answer.GetCmd());
        return dropConnection();
    }
    if (answer.GetAttrib("errcode") != "ok") {
        logAnswer(*m_connection, "errcode", answer.GetAttrib("errcode"));
        return dropConnection();
    }
    const auto port = qMin<quint64>(answer.GetAttribUL("port"), std::numeric_limits<int>::max());
    ConnectRouter(QString::fromUtf8(answer.GetAttrib("ip")), int(port));
}

void BaseCommunication::ConnectRouter(const QString &host, int port)
{
    m_routerHost = host;
    m_routerPort = port;
    greet(host, port, [this](const std::optional<QByteArray> &answer) {
        if (!answer) return routerRefused("fail", -1);
        if (answer->size() < greetingSize) return routerRefused("fail1", int(answer->size()));
        if (const quint32 status = PushFrames::numberIn(*answer)) return routerRefused("fail3", int(status));
        dropBytes(PushFrames::numberIn(*answer, PushFrames::numberSize), [this] { registerAll(); });
    });
}

void BaseCommunication::routerRefused(const char *step, int result)
{
    pushLog("ConnectRouter  %s %s,ret:%d", step, m_connection->error().constData(), result);
    dropConnection();
}

// In pieces, for the peer says how many there are.
void BaseCommunication::dropBytes(quint32 size, std::function<void()> done)
{
    if (size == 0) return done();
    const quint32 piece = qMin(size, longestPiece);
    m_connection->MyReadO(piece, m_patience.read, [=, this](const QByteArray &bytes) {
        if (bytes.size() < piece) return dropConnection();
        dropBytes(size - piece, done);
    });
}

void BaseCommunication::registerAll()
{
    if (!SendRegistPacket2()) return dropConnection();
    pushLog(" SendRegistPacket2 succeed  object%u,ip %s,port:%d,socket:%d", m_object,
            qUtf8Printable(m_routerHost), m_routerPort, int(m_connection->descriptor()));
    m_registeredBefore = true;
    m_connected = true;
    m_since = Clock::now();
    m_isAnnounced = true;
    Q_EMIT registered();
    wait_data_arrive();
}

bool BaseCommunication::SendRegistPacket2()
{
    const QList<AppInfo> users = m_users;
    return std::all_of(users.begin(), users.end(), [this](const AppInfo &user) {
        return SendSingleRegistPacket2(user, "REGISTER_CLIENT", m_registeredBefore) == 1;
    });
}

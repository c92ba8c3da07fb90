// How a connection comes about: dispatcher, router, registration, and again from the start after a failure.
#include "BaseCommunication.h"
#include "CCmdPacket.h"
#include "PacketRegistry.h"
#include "PushLog.h"

namespace {

constexpr qsizetype greetingSize = 8;
constexpr quint32 welcome = 100;
constexpr int skippedHeartbeats = 2;

void logAnswer(const PushConnection &connection, const char *what, const QByteArray &value)
{
    pushLog("ReadDataFromC2N  fail %d,%s,%s:%s", connection.error(), connection.errorText().constData(), what,
            value.constData());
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
    if (m_connection) {
        m_connection->close();
        m_connection->deleteLater(); // it may be the one that is telling us
        m_connection = nullptr;
    }
    if (std::exchange(m_connected, false)) Q_EMIT connectedChanged();
}

void BaseCommunication::attempt()
{
    pushLog(" start c2n object%u,ip %s,port:%d", m_object, qUtf8Printable(m_host), m_port);
    ConnectC2N();
}

// An answer shorter than a greeting stands for none.
void BaseCommunication::greet(const QString &host, int port, Greeted greeted)
{
    closeConnection();
    m_connection = new PushConnection(this);
    m_connection->MyConnectO(host, port, m_patience.connect, [=, this](bool connected) {
        if (!connected) return dropConnection();
        m_connection->MyWriteO(QByteArray(greetingSize, '\0'), m_patience.write);
        m_connection->MyReadO(greetingSize, m_patience.read, greeted);
    });
}

void BaseCommunication::ConnectC2N()
{
    greet(m_host, m_port, [this](const QByteArray &answer) {
        if (answer.size() < greetingSize || PushFrames::numberIn(answer) != welcome) return dropConnection();
        CCmdPacket request;
        request.SetXns("XNS_C2N");
        request.SetCmd("CONNECT");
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
    m_connection->MyReadO(4, m_patience.read, [=, this](const QByteArray &length) {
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
    CCmdPacket answer;
    answer.SetData(body);
    if (answer.GetXns() != "XNS_C2N" || answer.GetCmd() != "CONNECT") {
        logAnswer(*m_connection, "xns", answer.GetXns() + ",cmd:" + answer.GetCmd());
        return dropConnection();
    }
    if (answer.GetAttrib("errcode") != "ok") {
        logAnswer(*m_connection, "errcode", answer.GetAttrib("errcode"));
        return dropConnection();
    }
    ConnectRouter(QString::fromUtf8(answer.GetAttrib("ip")), int(answer.GetAttribUL("port")));
}

void BaseCommunication::ConnectRouter(const QString &host, int port)
{
    m_routerHost = host;
    m_routerPort = port;
    greet(host, port, [this](const QByteArray &answer) {
        const quint32 status = PushFrames::numberIn(answer);
        if (answer.size() == greetingSize && status == 0)
            return dropBytes(PushFrames::numberIn(answer, 4), [this] { registerAll(); });
        const bool refused = answer.size() == greetingSize;
        pushLog("ConnectRouter  %s %d,%s,ret:%d", refused ? "fail3" : "fail1", m_connection->error(),
                m_connection->errorText().constData(), refused ? int(status) : int(answer.size()));
        dropConnection();
    });
}

// In pieces, for the peer says how many there are.
void BaseCommunication::dropBytes(quint32 size, std::function<void()> done)
{
    if (size == 0) return done();
    const quint32 piece = qMin(size, 65'536u);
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
    m_since.start();
    Q_EMIT connectedChanged();
    wait_data_arrive();
}

bool BaseCommunication::SendRegistPacket2()
{
    const QList<AppInfo> users = m_users;
    return std::all_of(users.begin(), users.end(), [this](const AppInfo &user) {
        return SendSingleRegistPacket2(user, "REGISTER_CLIENT", m_registeredBefore) == 1;
    });
}

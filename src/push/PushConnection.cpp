#include "PushConnection.h"

#include "PushLog.h"

#include <QNetworkProxy>
#include <QUrl>
#include <kit/network/HttpClient.h>

namespace {

int seconds(const QTimer &timer) { return timer.interval() / 1'000; }

// Names below "localhost" are this machine, whatever the system's host table says.
QString machine(const QString &host)
{
    QUrl address;
    address.setHost(host);
    const QString found = HttpClient::connectable(address).host();
    return found.isEmpty() ? host : found;
}

const char *connectFailure(QAbstractSocket::SocketError error)
{
    switch (error) {
    case QAbstractSocket::SocketResourceError:
        return "socket fail";
    case QAbstractSocket::HostNotFoundError:
        return "gethostbyname fail";
    case QAbstractSocket::ConnectionRefusedError:
        return "getsockopt fail2";
    default:
        return "Connect fail";
    }
}

} // namespace

PushConnection::PushConnection(QObject *parent) : QObject(parent)
{
    m_socket.setProxy(QNetworkProxy::NoProxy); // the system's proxies are for the web
    m_waiting.setSingleShot(true);
    m_writing.setSingleShot(true);
    connect(&m_waiting, &QTimer::timeout, this, &PushConnection::waitedTooLong);
    connect(&m_writing, &QTimer::timeout, this, &PushConnection::stalled);
    connect(&m_socket, &QTcpSocket::connected, this, [this] { connectEnded(nullptr); });
    connect(&m_socket, &QTcpSocket::errorOccurred, this, &PushConnection::connectFailed);
    connect(&m_socket, &QTcpSocket::disconnected, this, &PushConnection::disconnected);
    connect(&m_socket, &QTcpSocket::readyRead, this, &PushConnection::moreToRead);
    connect(&m_socket, &QTcpSocket::bytesWritten, this, &PushConnection::someWritten);
}

void PushConnection::MyConnectO(const QString &host, int port, int timeout, Connected done)
{
    if (host.isEmpty() || port <= 0 || port > std::numeric_limits<quint16>::max()) return done(false);
    m_place = "ip:" + host.toUtf8() + ",port:" + QByteArray::number(port);
    m_connected = std::move(done);
    m_waiting.start(timeout);
    m_socket.connectToHost(machine(host), quint16(port), QIODevice::ReadWrite, QAbstractSocket::IPv4Protocol);
}

void PushConnection::connectFailed()
{
    // Later failures end the connection, and that is told.
    if (m_connected) connectEnded(connectFailure(m_socket.error()));
}

void PushConnection::connectEnded(const char *failure)
{
    m_waiting.stop();
    if (failure)
        pushLog("%s %s,%s", failure, error().constData(), m_place.constData());
    else
        m_socket.setSocketOption(QAbstractSocket::LowDelayOption, 1); // small frames leave at once
    std::exchange(m_connected, {})(!failure);
}

void PushConnection::MyReadO(qsizetype size, int timeout, Read done)
{
    m_wanted = size;
    m_read = std::move(done);
    m_waiting.start(timeout);
    moreToRead();
}

void PushConnection::moreToRead()
{
    if (m_receiving) {
        m_waiting.start();
        Q_EMIT arrived();
    } else if (m_read) {
        const QByteArray more = m_socket.read(m_wanted - m_bytes.size());
        m_bytes += more;
        if (m_bytes.size() == m_wanted) return readEnded();
        if (!more.isEmpty()) m_waiting.start();
        if (m_socket.state() != QAbstractSocket::ConnectedState) disconnected();
    }
}

void PushConnection::readEnded()
{
    m_waiting.stop();
    const Read done = std::exchange(m_read, {});
    done(std::exchange(m_bytes, {}));
}

void PushConnection::receive(int silence)
{
    m_receiving = true;
    m_waiting.start(silence);
    if (m_socket.bytesAvailable() > 0) Q_EMIT arrived();
}

void PushConnection::waitedTooLong()
{
    m_timedOut = true;
    if (m_connected) return connectEnded("select fail");
    if (m_receiving) return Q_EMIT ended(End::Silence);
    pushLog("read select fail %s,time:%d", error().constData(), seconds(m_waiting));
    readEnded();
}

void PushConnection::disconnected()
{
    m_waiting.stop();
    m_writing.stop();
    const bool closed = m_socket.error() == QAbstractSocket::RemoteHostClosedError;
    if (m_receiving) return Q_EMIT ended(closed ? End::Closed : End::Failure);
    if (!m_read) return;
    pushLog(closed ? "read  fail %s,len:%d" : "read  fail %s,time:%d", error().constData(),
            closed ? 0 : seconds(m_waiting));
    readEnded();
}

bool PushConnection::MyWriteO(const QByteArray &bytes, int timeout)
{
    const bool taken =
        m_socket.state() == QAbstractSocket::ConnectedState && m_socket.write(bytes) == bytes.size();
    if (!taken) pushLog("write fail %s,time:%d", error().constData(), timeout / 1'000);
    if (taken && !m_writing.isActive()) m_writing.start(timeout);
    return taken;
}

void PushConnection::someWritten()
{
    if (m_socket.bytesToWrite() > 0)
        m_writing.start();
    else
        m_writing.stop();
}

void PushConnection::stalled()
{
    m_timedOut = true;
    pushLog("write slect fail %s,time:%d", error().constData(), seconds(m_writing));
    if (m_receiving)
        Q_EMIT ended(End::Stalled);
    else
        m_socket.abort();
}

QByteArray PushConnection::error() const
{
    if (m_timedOut) return QByteArray::number(QAbstractSocket::SocketTimeoutError) + ",Timed out";
    if (m_socket.error() == QAbstractSocket::UnknownSocketError) return "-1,No error";
    return QByteArray::number(m_socket.error()) + ',' + m_socket.errorString().toUtf8();
}

void PushConnection::close()
{
    m_waiting.stop();
    m_writing.stop();
    m_socket.disconnect(this);
    m_socket.flush();
    m_socket.abort();
    m_connected = {};
    m_read = {};
    m_receiving = false;
}

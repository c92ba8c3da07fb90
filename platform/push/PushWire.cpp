/*
 * Packs attribute packets into frames with two length fields, unpacks them again, and runs one
 * socket of the push channel. Incoming bytes gather in m_held; once the greeting is cut off,
 * read() takes whole frames from its front and emits signals. Outgoing bytes pass through
 * writeBytes(), which draws on m_allowance; at zero the reading loop stops too.
 */
#include "platform/push/PushWire.h"

#include <QtEndian>

#include <sys/socket.h>

namespace platform {

namespace {

constexpr qsizetype greetingSize = 8;
constexpr quint32 longestBody = 10'485'760;

// packetOf() splits at '>', so a value must not carry one: "a>b" travels as "a/:}b".
QByteArray escaped(QByteArray value) { return value.contains('>') ? value.replace('>', "/:}") : value; }
QByteArray unescaped(QByteArray value) { return value.contains('}') ? value.replace("/:}", ">") : value; }

Packet packetOf(const QByteArray &text)
{
    Packet packet;
    // The empty piece behind the last '>' ends the loop, and so does a malformed one; what was
    // read before it stays. A value may hold '=', since the first one ends the name.
    for (const QByteArray &element : text.split('>')) {
        const qsizetype equals = element.indexOf('=');
        if (!element.startsWith('<') || equals < 0) break;
        packet.insert(element.mid(1, equals - 1), unescaped(element.mid(equals + 1)));
    }
    return packet;
}

} // namespace

QByteArray number(quint32 value)
{
    QByteArray bytes(4, Qt::Uninitialized);
    qToBigEndian(value, bytes.data());
    return bytes;
}

QByteArray frameOf(const Packet &packet)
{
    QByteArray text;
    for (auto attribute = packet.cbegin(); attribute != packet.cend(); ++attribute)
        text.append('<').append(attribute.key()).append('=').append(escaped(*attribute)).append('>');
    // The inner length counts the text and its zero byte, the outer one also the inner's four
    // bytes: 10 bytes of text give 11 and 15, and a frame of 19.
    const quint32 length = quint32(text.size()) + 1;
    return number(length + 4) + number(length) + text + '\0';
}

PushLine::PushLine(QTcpSocket *socket, const QByteArray &greeting)
    : QObject(socket), m_socket(socket), m_greeting(greeting)
{
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    connect(socket, &QTcpSocket::readyRead, this, &PushLine::read);
    connect(socket, &QTcpSocket::bytesWritten, this, &PushLine::endWhenCut);
}

bool PushLine::writeBytes(const QByteArray &bytes)
{
    if (m_socket->state() != QAbstractSocket::ConnectedState || m_allowance == 0) return false;
    const qint64 written = m_socket->write(m_allowance < 0 ? bytes : bytes.left(m_allowance));
    // Held at zero because a negative allowance means no cut: with 100 left, 120 bytes send 100
    // and answer false.
    if (m_allowance > 0) cutAfter(qMax<qint64>(0, m_allowance - bytes.size()));
    return written == bytes.size();
}

void PushLine::cutAfter(qint64 bytes)
{
    m_allowance = bytes;
    endWhenCut();
}

// Only our direction ends, and the phone hangs up: closing both would take back bytes that are still under
// way.
void PushLine::endWhenCut()
{
    // While Qt still buffers bytes the shutdown has to wait; bytesWritten leads back here.
    if (m_allowance == 0 && m_socket->bytesToWrite() == 0)
        shutdown(int(m_socket->socketDescriptor()), SHUT_WR);
}

void PushLine::read()
{
    m_held += m_socket->readAll();
    if (!m_greeting.isEmpty()) {
        if (m_held.size() < greetingSize) return;
        m_held.remove(0, greetingSize);
        writeBytes(std::exchange(m_greeting, {}));
    }
    qsizetype at = 0;
    while (m_allowance != 0 && m_held.size() >= at + 4) {
        const quint32 length = qFromBigEndian<quint32>(m_held.constData() + at);
        if (length > longestBody) return m_socket->abort();
        if (m_held.size() < at + 4 + length) break;
        if (length == 1) Q_EMIT heartbeat();
        // The attributes stand between their length and a zero byte.
        if (length > 5) Q_EMIT arrived(packetOf(m_held.mid(at + 8, length - 5)));
        at += 4 + length;
    }
    m_held.remove(0, at);
}

} // namespace platform

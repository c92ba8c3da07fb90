/*
 * Turns packets into frames and back. A PushLine first drops the other side's greeting and says
 * its own, then collects bytes until a frame is whole and emits its packet; an allowance can cut
 * its output short.
 */
#include "platform/PushWire.h"

#include <QtEndian>

namespace platform {

namespace {

constexpr qsizetype greetingSize = 8;

Packet packetOf(const QByteArray &text)
{
    Packet packet;
    for (const QByteArray &element : text.split('>')) {
        const qsizetype equals = element.indexOf('=');
        // Ends at the first piece that is no attribute, such as the empty one after the last
        // bracket. Only the first equals sign divides, so values may contain more.
        if (!element.startsWith('<') || equals < 0) break;
        packet.insert(element.mid(1, equals - 1), element.mid(equals + 1).replace("/:}", ">"));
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
        text += '<' + attribute.key() + '=' + QByteArray(*attribute).replace('>', "/:}") + '>';
    // For five characters of text the inner length is 6, with the zero byte, and the outer one 10,
    // with the inner number: 14 bytes in all.
    const quint32 length = quint32(text.size()) + 1;
    return number(length + 4) + number(length) + text + '\0';
}

PushLine::PushLine(QTcpSocket *socket, const QByteArray &greeting)
    : QObject(socket), m_socket(socket), m_greeting(greeting)
{
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    // The line is the socket's child and goes with it.
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    connect(socket, &QTcpSocket::readyRead, this, &PushLine::read);
}

void PushLine::writeBytes(const QByteArray &bytes)
{
    if (m_socket->state() != QAbstractSocket::ConnectedState) return;
    m_socket->write(m_allowance < 0 ? bytes : bytes.left(m_allowance));
    if (m_allowance < 0) return;
    m_allowance = qMax<qint64>(0, m_allowance - bytes.size());
    if (m_allowance == 0) m_socket->disconnectFromHost();
}

void PushLine::read()
{
    m_held += m_socket->readAll();
    if (!m_greeting.isEmpty()) {
        if (m_held.size() < greetingSize) return;
        m_held.remove(0, greetingSize);
        // Emptied as it is said, so it goes out once.
        writeBytes(std::exchange(m_greeting, {}));
    }
    qsizetype at = 0;
    while (m_held.size() >= at + 4) {
        const quint32 length = qFromBigEndian<quint32>(m_held.constData() + at);
        // An unfinished frame waits in m_held for more bytes.
        if (m_held.size() < at + 4 + length) break;
        // The attributes stand between their length and a zero byte; a single byte is a heartbeat.
        if (length > 5) Q_EMIT arrived(packetOf(m_held.mid(at + 8, length - 5)));
        at += 4 + length;
    }
    m_held.remove(0, at);
}

} // namespace platform

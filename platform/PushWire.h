#pragma once

#include <QByteArray>
#include <QMap>
#include <QTcpSocket>

#include <functional>

namespace platform {

// A packet of the push channel: its attributes by their names.
using Packet = QMap<QByteArray, QByteArray>;

QByteArray frameOf(const Packet &packet);
QByteArray number(quint32 value);

// One connection of the push service: after the greetings it reads and writes whole packets. It deletes
// itself when the connection ends.
class PushLine : public QObject
{
    Q_OBJECT

public:
    PushLine(QTcpSocket *socket, const QByteArray &greeting);

    void write(const Packet &packet) { writeBytes(frameOf(packet)); }
    void writeBytes(const QByteArray &bytes);
    // So many further bytes leave, then the connection ends, in the middle of a frame if need be.
    void cutAfter(qint64 bytes) { m_allowance = bytes; }

Q_SIGNALS:
    void arrived(const platform::Packet &packet);

private:
    void read();

    QTcpSocket *m_socket;
    QByteArray m_greeting; // until it has been said
    QByteArray m_held;
    qint64 m_allowance = -1;
};

} // namespace platform

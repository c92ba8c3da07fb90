#pragma once

#include <QByteArray>
#include <QMap>
#include <QTcpSocket>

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

    // Both answer whether all of it leaves.
    bool write(const Packet &packet) { return writeBytes(frameOf(packet)); }
    bool writeBytes(const QByteArray &bytes);
    // So many further bytes reach the phone, then the connection ends, in the middle of a frame if need be.
    // What the phone says from then on is lost.
    void cutAfter(qint64 bytes);

Q_SIGNALS:
    void arrived(const platform::Packet &packet);
    void heartbeat();

private:
    void read();
    void endWhenCut();

    QTcpSocket *m_socket;
    QByteArray m_greeting; // until it has been said
    QByteArray m_held;
    qint64 m_allowance = -1; // bytes until the cut; negative without one
};

} // namespace platform

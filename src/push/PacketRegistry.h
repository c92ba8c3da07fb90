#pragma once

#include <QByteArray>

// The packets under way between the channel and those who read and fill them, each under a number. For the
// main thread. A number that is not known changes nothing and is logged.
namespace PacketRegistry {

// Also names the channel in its log.
quint64 newId();

// 0 when the new number is taken.
quint64 CreatePacket();
// Makes a packet of a received body.
quint64 set_packet(QByteArrayView body);
bool holds(quint64 id);
void DestroyPacket(quint64 id);

// Any of the packet's named texts, not only its command. 0, or -1 for an unknown number.
int SetCommand(quint64 id, const QByteArray &key, const QByteArray &value);
QByteArray GetCommand(quint64 id, const QByteArray &key);
int SetData(quint64 id, const QByteArray &bytes);
// The length, or -1 for an unknown number.
qint64 GetData(quint64 id, QByteArray *bytes);
// The whole body, ready to be sent.
QByteArray get_data_from_packet(quint64 id);

} // namespace PacketRegistry

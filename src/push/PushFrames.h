#pragma once

#include <QByteArray>

// How packets travel on the push channel: each in a frame, a length followed by so many bytes. No socket is
// needed here.
namespace PushFrames {

constexpr qsizetype numberSize = 4;
constexpr quint32 longestBody = 10'485'760;

// Numbers are big-endian; bytes that are not there count as 0.
QByteArray bytesOf(quint32 number);
quint32 numberIn(QByteArrayView bytes, qsizetype at = 0);
QByteArray framed(const QByteArray &body);
// The length of the text at the head of a packet's body, as far as it lies in the body; -1 when no whole text
// of the announced length lies there.
qsizetype textLength(QByteArrayView body);

} // namespace PushFrames

// Cuts what arrives on a connection into frames, however it was divided on the way.
class FrameSplitter
{
public:
    enum class Found {
        Nothing, // the rest of a frame is still to come
        Heartbeat,
        Packet,
        BadPacket, // a whole frame that holds no readable packet
        BrokenStream,
    };

    void append(QByteArrayView bytes);
    Found next();
    // The packet that `next` found last; valid until the next call of any kind.
    QByteArrayView body() const { return m_body; }
    quint32 announcedLength() const { return PushFrames::numberIn(m_held, m_start); }
    void clear();

private:
    QByteArray m_held;
    qsizetype m_start = 0; // what lies before was found already
    QByteArrayView m_body;
};

/*
 * Puts a length in front of each body and cuts such frames back out of a byte stream. Bytes enter
 * through append, and next then finds at most one frame per call. The view it keeps points into
 * the held buffer, which append and clear change.
 */
#include "PushFrames.h"

#include <QtEndian>
#include <cstring>

namespace PushFrames {

QByteArray bytesOf(quint32 number)
{
    const quint32 ordered = qToBigEndian(number);
    return {reinterpret_cast<const char *>(&ordered), sizeof ordered};
}

quint32 numberIn(QByteArrayView bytes, qsizetype at)
{
    return bytes.size() < at + numberSize ? 0 : qFromBigEndian<quint32>(bytes.data() + at);
}

QByteArray framed(const QByteArray &body) { return bytesOf(quint32(body.size())) + body; }

qsizetype textLength(QByteArrayView body)
{
    const quint32 length = numberIn(body); // with the closing zero byte
    if (length < 1 || length > longestBody || numberSize + qsizetype(length) > body.size()) return -1;
    const char *text = body.data() + numberSize, *end = text + length - 1;
    // The only zero byte must be the last: 00 00 00 03 'h' 'i' 00 gives 2, while a zero in place
    // of 'i' gives -1.
    return std::memchr(text, 0, length) == end ? qsizetype(length) - 1 : -1;
}

} // namespace PushFrames

using PushFrames::numberSize;

void FrameSplitter::append(QByteArrayView bytes)
{
    m_body = {};
    if (m_start == m_held.size()) {
        m_held.resize(0); // the room stays
        m_start = 0;
    } else if (m_start > m_held.size() / 2) {
        // Found bytes are dropped once they fill more than half the buffer, so that small frames
        // do not move the rest each time.
        m_held.remove(0, m_start);
        m_start = 0;
    }
    m_held.append(bytes.data(), bytes.size());
}

FrameSplitter::Found FrameSplitter::next()
{
    const qsizetype held = m_held.size() - m_start;
    if (held <= numberSize) return Found::Nothing;
    const quint32 length = announcedLength();
    // Nothing is consumed, so further calls answer the same until clear.
    if (length < 1 || length > PushFrames::longestBody) return Found::BrokenStream;
    if (held < numberSize + qsizetype(length)) return Found::Nothing;
    m_body = QByteArrayView(m_held).sliced(m_start + numberSize, length);
    m_start += numberSize + length;
    if (length == 1) return Found::Heartbeat;
    return PushFrames::textLength(m_body) < 0 ? Found::BadPacket : Found::Packet;
}

void FrameSplitter::clear()
{
    m_held = {};
    m_start = 0;
    m_body = {};
}

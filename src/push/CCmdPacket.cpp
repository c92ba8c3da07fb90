#include "CCmdPacket.h"

#include "PushFrames.h"

namespace {

// What stands for the bracket that closes an attribute.
const QByteArray bracket = ">", bracketOnTheWay = "/:}";

// Most values hold nothing to replace, and are not copied.
QByteArray replaced(QByteArray text, const QByteArray &before, const QByteArray &after)
{
    if (text.contains(before.front())) text.replace(before, after);
    return text;
}

} // namespace

void CDataOutPacket::WriteString(const QByteArray &text)
{
    const auto length = qstrnlen(text.constData(), size_t(text.size()));
    m_bytes += PushFrames::bytesOf(quint32(length) + 1);
    m_bytes.append(text.constData(), qsizetype(length)).append('\0');
}

QByteArray CDataInPacket::ReadString()
{
    const qsizetype length = PushFrames::textLength(m_rest);
    if (length < 0) return {};
    const QByteArray text = m_rest.sliced(PushFrames::numberSize, length).toByteArray();
    m_rest = m_rest.sliced(PushFrames::numberSize + length + 1);
    return text;
}

CCmdPacket::CCmdPacket(const QByteArray &xns, const QByteArray &cmd)
{
    SetXns(xns);
    SetCmd(cmd);
}

void CCmdPacket::PutAttrib(const QByteArray &key, const QByteArray &value)
{
    QByteArray stored = value;
    stored.truncate(qsizetype(qstrnlen(value.constData(), size_t(value.size()))));
    m_attributes.insert(key, replaced(stored, bracket, bracketOnTheWay));
}

QByteArray CCmdPacket::GetAttrib(const QByteArray &key) const
{
    return replaced(m_attributes.value(key), bracketOnTheWay, bracket);
}

quint64 CCmdPacket::GetAttribUL(const QByteArray &key) const
{
    return std::strtoull(m_attributes.value(key).constData(), nullptr, 10);
}

void CCmdPacket::PutAttribDT(const QByteArray &bytes)
{
    if (!bytes.isEmpty()) m_data = bytes;
}

QByteArray CCmdPacket::GetString() const
{
    QByteArray text;
    for (auto attribute = m_attributes.cbegin(); attribute != m_attributes.cend(); ++attribute)
        text.append('<').append(attribute.key()).append('=').append(*attribute).append('>');
    return text;
}

void CCmdPacket::SetString(const QByteArray &text)
{
    if (text.isEmpty()) return;
    m_attributes.clear();
    for (qsizetype at = 0; at < text.size() && text[at] == '<';) {
        const qsizetype equals = text.indexOf('=', at), end = equals < 0 ? -1 : text.indexOf('>', equals);
        if (end < 0) return;
        PutAttrib(text.mid(at + 1, equals - at - 1), text.mid(equals + 1, end - equals - 1));
        at = end + 1;
    }
}

QByteArray CCmdPacket::GetData() const
{
    CDataOutPacket out;
    out.WriteString(GetString());
    out.WriteData(m_data);
    return out.bytes();
}

void CCmdPacket::SetData(QByteArrayView body)
{
    CDataInPacket in(body);
    SetString(in.ReadString());
    PutAttribDT(in.ReadData());
}

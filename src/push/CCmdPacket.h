#pragma once

#include <QByteArray>
#include <QMap>

// Writes the parts of a packet's body, one behind the other.
class CDataOutPacket
{
public:
    // With its length in front and a zero byte behind; a text ends at its first zero byte.
    void WriteString(const QByteArray &text);
    void WriteData(const QByteArray &bytes) { m_bytes += bytes; }
    const QByteArray &bytes() const { return m_bytes; }

private:
    QByteArray m_bytes;
};

// Reads the parts of a received body, one behind the other.
class CDataInPacket
{
public:
    explicit CDataInPacket(QByteArrayView body) : m_rest(body) {}
    // Empty, and not passed, when its announced length does not fit.
    QByteArray ReadString();
    QByteArray ReadData() { return std::exchange(m_rest, {}).toByteArray(); }

private:
    QByteArrayView m_rest;
};

// A command of the push channel: named texts in the order of their names, and perhaps raw bytes.
class CCmdPacket
{
public:
    CCmdPacket() = default;
    CCmdPacket(const QByteArray &xns, const QByteArray &cmd);
    explicit CCmdPacket(QByteArrayView body) { SetData(body); }

    void PutAttrib(const QByteArray &key, const QByteArray &value);
    QByteArray GetAttrib(const QByteArray &key) const;
    // Leading digits only; 0 when there are none.
    quint64 GetAttribUL(const QByteArray &key) const;

    void SetXns(const QByteArray &xns) { PutAttrib("xns", xns); }
    void SetCmd(const QByteArray &cmd) { PutAttrib("cmd", cmd); }
    QByteArray GetXns() const { return GetAttrib("xns"); }
    QByteArray GetCmd() const { return GetAttrib("cmd"); }

    // No bytes change nothing.
    void PutAttribDT(const QByteArray &bytes);
    const QByteArray &GetAttribDT() const { return m_data; }

    // The attributes as they travel: "<key=value>" one after the other.
    QByteArray GetString() const;
    // Replaces all attributes by those that can be read; an empty text changes nothing.
    void SetString(const QByteArray &text);

    QByteArray GetData() const;
    void SetData(QByteArrayView body);

private:
    QMap<QByteArray, QByteArray> m_attributes; // values as they travel
    QByteArray m_data;
};

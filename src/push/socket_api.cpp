/*
 * Stands between the app's texts and the client's bytes. Outgoing texts are encoded here before
 * they reach the client or the packet registry, and incoming values are decoded when asked for.
 * Packets from the client go to the receiver that was set last.
 */
#include "socket_api.h"

#include "PacketRegistry.h"
#include "PushLog.h"

#include <algorithm>
#include <kit/text/TextCoding.h>

// The callback holds this object's address, so the object must not be moved. The receiver is
// declared before the client and therefore exists first and is destroyed last.
socket_api::socket_api() : m_client([this](quint64 packet) { return HandleBlockCallbackFunc(packet); }) {}

int socket_api::InitSocketEnv(const QString &server, int port, const QString &userId, const QString &appId)
{
    return m_client.InitSocketEnv(server, port, userId.toUtf8(), appId.toUtf8());
}

int socket_api::AddApp(const QString &userId, const QString &appId)
{
    return m_client.AddApp(userId.toUtf8(), appId.toUtf8());
}

int socket_api::RemoveApp(const QString &userId, const QString &appId)
{
    pushLog("ios call RemoveApp uid:%s,app:%s", qUtf8Printable(userId), qUtf8Printable(appId));
    return m_client.RemoveApp(userId.toUtf8(), appId.toUtf8());
}

void socket_api::SendHeartBeat()
{
    const int sent = m_client.SendHeartBeat();
    pushLog(" SendHeartBeat end  ret:%d", sent);
}

void socket_api::SetCommand(quint64 packet, const char *key, const QString &value)
{
    PacketRegistry::SetCommand(packet, key, value.toUtf8());
}

void socket_api::SetCommandNS(quint64 packet, const char *key, const QString &value)
{
    PacketRegistry::SetCommand(packet, key, TextCoding::toGb18030(value));
}

QString socket_api::GetCommandNS(quint64 packet, const char *key)
{
    const QByteArray value = PacketRegistry::GetCommand(packet, key);
    // Bytes below 0x80 mean the same in Latin-1 and GB 18030, so such values, and empty ones, need
    // no converter.
    const bool plain = std::all_of(value.begin(), value.end(), [](char byte) { return (byte & 0x80) == 0; });
    return plain ? QString::fromLatin1(value) : TextCoding::fromGb18030(value);
}

void socket_api::DestroyPacket(quint64 packet)
{
    PacketRegistry::DestroyPacket(packet);
    pushLog(" DestroyPacket Packet:%u", quint32(packet));
}

void socket_api::SetBlockCallbackFunc(Receiver receiver)
{
    pushLog("ios call callback");
    m_receiver = std::move(receiver);
}

bool socket_api::HandleBlockCallbackFunc(quint64 packet) const
{
    // False means that nobody took the packet. After true it may be gone already, for the receiver
    // may destroy it.
    if (!packet || !m_receiver) return false;
    m_receiver(packet);
    return true;
}

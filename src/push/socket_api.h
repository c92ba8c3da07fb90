#pragma once

#include "BaseCommunication.h"

// The channel in texts: what goes out and comes in with its encodings, and who takes what comes in.
class socket_api
{
public:
    using Receiver = std::function<void(quint64 packet)>;

    socket_api();

    int InitSocketEnv(const QString &server, int port, const QString &userId, const QString &appId);
    void CloseSocket() { m_client.ExitSystem(); }
    int AddApp(const QString &userId, const QString &appId);
    int RemoveApp(const QString &userId, const QString &appId);
    bool SendPacket(quint64 packet) { return m_client.SetPacket(packet) == 1; }
    void SendHeartBeat();

    // Any named text of a packet. Values leave in UTF-8, with "NS" in GB 18030; everything comes in GB 18030.
    // Bytes that are none give an absent text.
    static void SetCommand(quint64 packet, const char *key, const QString &value);
    static void SetCommandNS(quint64 packet, const char *key, const QString &value);
    static QString GetCommandNS(quint64 packet, const char *key);
    static void DestroyPacket(quint64 packet);

    void SetBlockCallbackFunc(Receiver receiver);
    BaseCommunication &client() { return m_client; }

private:
    bool HandleBlockCallbackFunc(quint64 packet) const;

    Receiver m_receiver;
    BaseCommunication m_client;
};

#pragma once

#include <QRandomGenerator>
#include <QTcpServer>
#include <QTcpSocket>
#include <sys/socket.h>

namespace platform {

// Listens on this machine only. Port 0 asks for a free one below those that the system hands out to
// connections, so that it is still free when a platform comes back after a pause.
inline bool listenOnLoopback(QTcpServer &server, quint16 port = 0)
{
    constexpr int lowest = 11'000, highest = 32'000, attempts = 50;
    if (port != 0) return server.listen(QHostAddress::LocalHost, port);
    for (int attempt = 0; attempt < attempts; ++attempt) {
        const auto drawn = quint16(QRandomGenerator::system()->bounded(lowest, highest));
        if (server.listen(QHostAddress::LocalHost, drawn)) return true;
    }
    return false;
}

// Keeps a port from all others while nobody listens there: who calls it is refused.
inline void keepPort(QTcpSocket &keeper, quint16 port)
{
    if (port == 0 || !keeper.bind(QHostAddress::LocalHost, port, QAbstractSocket::ReuseAddressHint)) return;
    // The last connections to the port do not hinder whoever shares it. From now on it is not shared.
    constexpr int no = 0;
    setsockopt(int(keeper.socketDescriptor()), SOL_SOCKET, SO_REUSEADDR, &no, sizeof no);
}

} // namespace platform

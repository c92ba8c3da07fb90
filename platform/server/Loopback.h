#pragma once

#include <QRandomGenerator>
#include <QTcpServer>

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

} // namespace platform

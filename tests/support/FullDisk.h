#pragma once

#include <QtGlobal>
#include <csignal>
#include <sys/resource.h>

// While it lives, no file can be written. The test's own output must not go to one.
class FullDisk
{
public:
    FullDisk()
    {
        getrlimit(RLIMIT_FSIZE, &m_room);
        const rlimit none{0, m_room.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &m_room);
        std::signal(SIGXFSZ, m_handler);
    }
    Q_DISABLE_COPY_MOVE(FullDisk)

private:
    rlimit m_room{};
    void (*m_handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

#pragma once

#include <QtGlobal>
#include <csignal>
#include <sys/resource.h>

// While it lives, no file can grow beyond its room. The test's own output must not go to one.
class FullDisk
{
public:
    explicit FullDisk(rlim_t room = 0)
    {
        getrlimit(RLIMIT_FSIZE, &m_before);
        const rlimit little{room, m_before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &little);
    }
    ~FullDisk()
    {
        setrlimit(RLIMIT_FSIZE, &m_before);
        std::signal(SIGXFSZ, m_handler);
    }
    Q_DISABLE_COPY_MOVE(FullDisk)

private:
    rlimit m_before{};
    void (*m_handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

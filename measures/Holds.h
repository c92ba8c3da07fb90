#pragma once

#include <QElapsedTimer>
#include <QEventLoop>
#include <QFile>
#include <QThread>
#include <QTimer>
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <platform/Platform.h>
#include <session/Endpoints.h>

// A platform on a thread of its own, as it would be in its own program. The app talks to it from now on.
class PlatformApart
{
public:
    explicit PlatformApart(const std::function<void(platform::Platform &)> &setUp = {})
    {
        m_resident.moveToThread(&m_thread);
        m_thread.start();
        onItsThread([&] {
            m_platform = std::make_unique<platform::Platform>(QString());
            if (!m_platform->listen()) qFatal("the platform does not start");
            if (setUp) setUp(*m_platform);
        });
        Endpoints::setLocalPorts(m_platform->port(), m_platform->push().port());
    }
    ~PlatformApart()
    {
        onItsThread([this] { m_platform.reset(); });
        m_thread.quit();
        m_thread.wait();
    }

private:
    void onItsThread(std::function<void()> work)
    {
        QMetaObject::invokeMethod(&m_resident, work, Qt::BlockingQueuedConnection);
    }

    QThread m_thread;
    QObject m_resident;
    std::unique_ptr<platform::Platform> m_platform;
};

// Milliseconds for which this thread was ready to run while the processors served others.
inline double queuedTime()
{
    QFile figures(u"/proc/thread-self/schedstat"_s);
    return figures.open(QIODevice::ReadOnly) ? figures.readAll().split(' ').value(1).toDouble() / 1e6 : 0;
}

// The longest time between two turns of the event loop, in frames. All that the thread does or waits for
// counts, but not its queueing for a processor on a busy machine.
class Holds
{
public:
    Holds() { m_sinceTurn.start(); }

    // From a touch until its work has ended, which is asked at every turn. Nothing when it never does.
    static std::optional<Holds> during(const std::function<void()> &touch,
                                       const std::function<bool()> &hasEnded)
    {
        constexpr int patience = 60'000;
        QEventLoop loop;
        QTimer pulse;
        Holds holds;
        QObject::connect(&pulse, &QTimer::timeout, &loop, [&] {
            holds.turn();
            if (hasEnded()) pulse.stop(), loop.quit();
        });
        pulse.start(0); // a thread that sleeps may be woken late, and nobody holds it then
        QTimer::singleShot(patience, &loop, &QEventLoop::quit);
        touch();
        loop.exec();
        return pulse.isActive() ? std::nullopt : std::optional(holds);
    }

    void turn()
    {
        const double queued = queuedTime(), passed = double(m_sinceTurn.nsecsElapsed()) / 1e6;
        m_sinceTurn.start();
        longest = std::max(longest, (passed - (queued - std::exchange(m_queued, queued))) / frameBudget);
        longestWithQueueing = std::max(longestWithQueueing, passed / frameBudget);
    }

    double longest = 0;
    double longestWithQueueing = 0;

private:
    static constexpr double frameBudget = 16.7; // milliseconds

    QElapsedTimer m_sinceTurn;
    double m_queued = queuedTime();
};

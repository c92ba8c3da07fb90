#include "QuitSignals.h"

#include <QCoreApplication>
#include <QSocketNotifier>
#include <csignal>
#include <sys/eventfd.h>

void quitOnSignals()
{
    // A handler may do next to nothing: it only wakes the main thread.
    static const int bell = eventfd(0, EFD_CLOEXEC);
    auto *listener = new QSocketNotifier(bell, QSocketNotifier::Read, QCoreApplication::instance());
    QObject::connect(listener, &QSocketNotifier::activated, listener, [listener] {
        listener->setEnabled(false);
        QCoreApplication::quit();
    });
    struct sigaction action = {};
    action.sa_handler = [](int) { eventfd_write(bell, 1); };
    action.sa_flags = SA_RESTART | SA_RESETHAND; // an app that hangs still ends with the second signal
    for (const int number : {SIGINT, SIGTERM, SIGHUP}) sigaction(number, &action, nullptr);
}

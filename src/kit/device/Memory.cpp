/*
 * Waits on a timer of the application object, then trims the heap on a pool thread; without an
 * application it does nothing.
 */
#include "Memory.h"

#include <QCoreApplication>
#include <QThreadPool>
#include <QTimer>
#include <malloc.h>

void Memory::giveBackSoon()
{
    constexpr int untilItsViewsAreGone = 500; // milliseconds
    if (!qApp) return;
    QTimer::singleShot(untilItsViewsAreGone, qApp,
                       [] { QThreadPool::globalInstance()->start([] { malloc_trim(0); }); });
}

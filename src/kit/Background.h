#pragma once

#include <QCoreApplication>
#include <QPointer>
#include <QThreadPool>

// Runs work that takes values and returns a value on another thread. `done` gets that value on the main
// thread, unless the context is gone by then.
template <typename Work, typename Done>
void inBackground(Work work, QObject *context, Done done)
{
    QThreadPool::globalInstance()->start([work, asker = QPointer(context), done]() mutable {
        auto tell = [asker, done = std::move(done), result = work()] {
            if (asker) done(result);
        };
        QMetaObject::invokeMethod(QCoreApplication::instance(), std::move(tell), Qt::QueuedConnection);
    });
}

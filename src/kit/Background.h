#pragma once

#include <QCoreApplication>
#include <QPointer>
#include <QThreadPool>
#include <future>
#include <memory>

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

// The same for what a person has sent: if the app ends first, it waits for the value, and `done` gets it
// then.
template <typename Work, typename Done>
void inBackgroundForSure(Work work, QObject *context, Done done)
{
    const auto value = std::make_shared<std::promise<std::invoke_result_t<Work>>>();
    const auto ending = std::make_shared<QMetaObject::Connection>();
    const auto tellOnce = [done, ending, awaited = value->get_future().share()] {
        if (QObject::disconnect(*ending)) done(awaited.get());
    };
    *ending = QObject::connect(qApp, &QCoreApplication::aboutToQuit, context, tellOnce);
    const auto keep = [work, value] {
        value->set_value(work());
        return true;
    };
    inBackground(keep, context, [tellOnce](bool) { tellOnce(); });
}

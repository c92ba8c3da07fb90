/*
 * Loads plugin libraries by name and calls their factory function, and filters the log of the
 * whole process. preload() and make() build the same path, so what the first has loaded need not
 * be loaded again by the second.
 */
#include "Plugin.h"

#include <QLibrary>
#include <QMutex>
#include <QRegularExpression>
#include <QThreadPool>
#include <algorithm>

namespace {

QString pluginFile(const QString &name)
{
    return u"%1/lib%2.so"_s.arg(QString::fromUtf8(NEWS_PLUGINS), name);
}

} // namespace

namespace Plugin {

void preload(const QString &name)
{
    QThreadPool::globalInstance()->start([name] { QLibrary(pluginFile(name)).load(); });
}

void *make(const QString &name)
{
    // The library stays loaded when this object goes, for the destructor of QLibrary does not
    // unload it.
    QLibrary library(pluginFile(name));
    const auto maker = reinterpret_cast<void *(*)()>(library.resolve("makePlugin"));
    if (!maker) qFatal("%s", qPrintable(library.errorString()));
    return maker();
}

void mute(const QString &pattern)
{
    static QBasicMutex lock;                               // any thread may write to the log
    static auto *patterns = new QList<QRegularExpression>; // also while the program ends
    static const QtMessageHandler next =
        qInstallMessageHandler([](QtMsgType type, const QMessageLogContext &context, const QString &line) {
            QMutexLocker reading(&lock);
            const bool isMuted =
                std::ranges::any_of(*patterns, [&](const auto &known) { return line.contains(known); });
            // Released before the line is handed on: the lock is not recursive, and a handler that
            // logs something itself would block.
            reading.unlock();
            if (!isMuted && next) next(type, context, line);
        });
    const QMutexLocker writing(&lock);
    patterns->emplaceBack(pattern);
}

} // namespace Plugin

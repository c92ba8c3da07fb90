/*
 * Formats lines on the calling thread, collects them in a queue, and lets a single writer thread
 * append them to the file in batches. The first line in an empty queue schedules handOver on the
 * event loop, and lines that come before it runs join the same batch. A flush hands over at once
 * and waits for the writer.
 */
#include "PushLog.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QFile>
#include <QThreadPool>
#include <cstdarg>
#include <ctime>
#include <kit/Log.h>
#include <kit/storage/Files.h>
#include <kit/text/TextCoding.h>

namespace {

constexpr int longestLine = 1'023;

bool bLog = false;
QByteArray qLogQueue; // whole records, not yet handed to the writer

// One thread, so that the order stays.
QThreadPool &writer()
{
    static QThreadPool *pool = [] {
        auto *made = new QThreadPool(QCoreApplication::instance());
        made->setMaxThreadCount(1);
        return made;
    }();
    return *pool;
}

// Each record ends with the local time and a carriage return.
const QByteArray &ending()
{
    static std::time_t second = 0;
    static QByteArray text;
    // The text is formatted again only when the second has changed since the last record.
    if (const std::time_t now = std::time(nullptr); std::exchange(second, now) != now)
        text = QDateTime::currentDateTime().toString(u"yyyy-MM-dd HH:mm:ss"_s).toLatin1() + '\r';
    return text;
}

void append(const QString &path, const QByteArray &records)
{
    QFile file(path);
    if (!file.open(QIODevice::Append) || file.write(records) != records.size())
        qCWarning(moduleLog, "the push log cannot be written: %s", qPrintable(file.errorString()));
}

// A text that was cut off does not end within a character.
QByteArray wholeCharacters(QByteArray text)
{
    while (!text.isEmpty() && (text.back() & 0xc0) == 0x80) text.chop(1);
    // The lead byte of the last character goes too, even if that character was complete.
    if (!text.isEmpty() && (text.back() & 0x80)) text.chop(1);
    return text;
}

void handOver()
{
    if (qLogQueue.isEmpty()) return;
    const QString path = Files::caches() + u"/messageCenterLog.log"_s;
    // The exchange leaves the queue empty, which makes the next pushLog schedule a new hand-over.
    writer().start([path, records = std::exchange(qLogQueue, {})] { append(path, records); });
}

} // namespace

void PushLog::open() { bLog = true; }

void PushLog::flush()
{
    handOver();
    writer().waitForDone();
}

void pushLog(const char *format, ...)
{
    if (!bLog) return;
    char text[longestLine + 1];
    va_list values;
    va_start(values, format);
    const int length = std::vsnprintf(text, sizeof text, format, values);
    va_end(values);
    // vsnprintf answers the length the whole line needed, or a negative number on failure: 2,000
    // is bounded to 1,023, and -1 to 0.
    QByteArray line(text, qBound(0, length, longestLine));
    if (length > longestLine) line = wholeCharacters(line);
    if (!TextCoding::isUtf8(line)) return;
    if (qLogQueue.isEmpty())
        QMetaObject::invokeMethod(QCoreApplication::instance(), handOver, Qt::QueuedConnection);
    qLogQueue += line + ending();
}

#pragma once

#include <QtGlobal>

// The push client's log, "messageCenterLog.log" in the caches folder. Lines are written in their order, off
// the main thread; those before `open` are lost.
namespace PushLog {

void open();
// Waits until every line so far stands in the file.
void flush();

} // namespace PushLog

// A line holds at most 1,023 bytes. For the main thread.
void pushLog(const char *format, ...) Q_ATTRIBUTE_FORMAT_PRINTF(1, 2);

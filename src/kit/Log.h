#pragma once

#include <QLoggingCategory>

// The logging category of the module that is being compiled: `qCWarning(moduleLog, "…")` writes to
// "news.kit", "news.article" and so on. Only warnings are printed, unless QT_LOGGING_RULES="news.*=true" asks
// for the rest.
[[maybe_unused]] static const QLoggingCategory &moduleLog()
{
    static const QLoggingCategory category(NEWS_LOG_CATEGORY, QtWarningMsg);
    return category;
}

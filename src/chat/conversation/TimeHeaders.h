#pragma once

#include <QDateTime>

// The times above the rows of a conversation, given out from top to bottom.
class TimeHeaders
{
public:
    // "下午14:25", "昨天09:15" or "05月03日晚上20:00". None within the present ten minutes, in another year,
    // and where it would repeat the one before.
    QString timeCount(const QDateTime &moment);
    // The same for seconds since 1970 as text; what is no number is 0.
    QString timeCount(const QString &chatTime);

private:
    QString m_stringTime; // the last one
};

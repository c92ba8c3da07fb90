#pragma once

#include <QVariant>

// A small value that is kept for each user id: "1" while something new waits on that user's own page. The id
// comes from outside, so its key never is one of the app's.
namespace AccountMarks {

// Invalid when there is none.
QVariant mark(const QString &userId);
// An invalid value removes the mark.
void setMark(const QString &userId, const QVariant &value);

} // namespace AccountMarks

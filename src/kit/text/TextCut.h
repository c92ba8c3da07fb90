#pragma once

#include <QString>

namespace TextCut {

// The beginning of a text, so many UTF-16 units long at most. A character of several units is never split.
QString left(const QString &text, qsizetype units);
// So many characters as a reader counts them: a composed emoji is one.
QString characters(const QString &text, int count);

} // namespace TextCut

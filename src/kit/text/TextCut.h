#pragma once

#include <QString>

namespace TextCut {

// The beginning of a text, so many UTF-16 units long at most. A character of several units is never split.
QString left(const QString &text, qsizetype units);

} // namespace TextCut

#pragma once

#include <QStringList>

// Text patterns in the syntax of ICU, which reads nested character sets otherwise than QRegularExpression.
namespace Pattern {

bool matchesWhole(const QString &pattern, const QString &text);
// The text of every match, from left to right and without overlaps. The search is bounded: where a pattern
// needs millions of steps for a text, the matches found until then are all.
QStringList matches(const QString &pattern, const QString &text);

} // namespace Pattern

#pragma once

#include <QString>
#include <QTextBoundaryFinder>
#include <climits>

namespace TextCut {

// Goes from character to character, as a reader sees them.
QTextBoundaryFinder finder(QString text);

// The beginning of a text, so many UTF-16 units long at most. A character of several units is never split.
QString left(const QString &text, qsizetype units);
// So many characters as a reader counts them: a composed emoji is one.
QString characters(const QString &text, int count);

// Other people's words have any length. No screen lays out more of them than this: far beyond what a field
// takes, and little enough that nobody waits for it.
constexpr qsizetype longestShown = 3'000; // UTF-16 units
// A longer text is cut, behind an emoticon's code if the cut would fall into one, and ends with "...".
QString abridged(const QString &text, qsizetype units = longestShown);
// The same for a label or a comment, and no more than so many lines can hold. Several of them are laid out
// together, so that emoji count more.
QString forLines(const QString &text, int lines = INT_MAX);
// As much of a text as a field takes at once.
QString forField(const QString &text);

// Where an emoji stands, or a part of one: the characters that the app's font for texts leaves to its font
// for emoji. Qt takes a tenth of a millisecond to lay one out, and next to nothing for all others, also for
// those of scripts that neither font has.
QList<qsizetype> emojiIn(QStringView text);

} // namespace TextCut

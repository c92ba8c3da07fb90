/*
 * Finds the edit between two texts by matching their ends first, then their beginnings.
 */
#include "TextChange.h"

TextChange TextChange::between(const QString &before, const QString &after, qsizetype caret)
{
    const auto fromEnd = [](const QString &text, qsizetype count) { return text[text.size() - 1 - count]; };
    qsizetype head = 0, tail = 0;
    // The common end may not reach past the caret: from "aa" to "aaa" with the caret at 2, one "a"
    // is inserted at 1, not at 0.
    const qsizetype longestTail = qMin(before.size(), after.size() - caret);
    while (tail < longestTail && fromEnd(before, tail) == fromEnd(after, tail)) ++tail;
    const qsizetype longestHead = qMin(before.size(), after.size()) - tail;
    while (head < longestHead && before[head] == after[head]) ++head;
    // Two characters can have one half in common.
    if (head > 0 && before[head - 1].isHighSurrogate()) --head;
    if (tail > 0 && fromEnd(before, tail - 1).isLowSurrogate()) --tail;
    return {head, before.size() - head - tail, after.mid(head, after.size() - head - tail)};
}

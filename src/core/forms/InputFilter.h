#pragma once

#include <QString>
#include <functional>
#include <optional>

// Judges what a person has made of a field's text, by typing, pasting or deleting. It answers the text that
// is to stand there, or nothing: then the edit is refused as a whole.
using InputFilter = std::function<std::optional<QString>(const QString &edited)>;

namespace InputFilters {

// In UTF-16 units.
InputFilter atMost(int length);
InputFilter atMostBesideBlanks(int length);

struct DigitGroups
{
    int most; // digits
    int size; // of a group
    QChar separator;
    bool fromEnd = false; // the first group is the short one, as in an amount
};
// Only 0 to 9, set out in groups. Blanks and separators may be pasted along.
InputFilter digits(const DigitGroups &groups);

} // namespace InputFilters

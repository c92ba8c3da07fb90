/*
 * Makes filters that keep a copy of their limits, so they outlive the call that made them. The
 * length filters return the text unchanged or refuse it, while digits() rewrites it.
 */
#include "InputFilter.h"

#include <algorithm>

namespace InputFilters {

InputFilter atMost(int length)
{
    return [length](const QString &edited) {
        return edited.size() <= length ? std::optional(edited) : std::nullopt;
    };
}

InputFilter atMostBesideBlanks(int length)
{
    return [length](const QString &edited) {
        return edited.size() - edited.count(u' ') <= length ? std::optional(edited) : std::nullopt;
    };
}

InputFilter digits(const DigitGroups &groups)
{
    return [groups](QString text) -> std::optional<QString> {
        text.remove(u' ').remove(groups.separator);
        const auto isDigit = [](QChar character) { return character >= u'0' && character <= u'9'; };
        if (text.size() > groups.most || !std::all_of(text.cbegin(), text.cend(), isDigit)) return {};
        const qsizetype count = text.size();
        // Goes backwards so that an insertion does not shift places still to come. With groups of
        // three from the end, "1234567" is split at 4 and 1: 1 234 567.
        for (qsizetype place = count - 1; place > 0; --place)
            if ((groups.fromEnd ? count - place : place) % groups.size == 0)
                text.insert(place, groups.separator);
        return text;
    };
}

} // namespace InputFilters

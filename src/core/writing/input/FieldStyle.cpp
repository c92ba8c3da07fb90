/*
 * Answers a growing field's questions about a text: how high it makes the field, whether an
 * addition is refused or cut, and how far a deletion reaches. Nothing here edits the text;
 * deletions come back as ranges for the caller to apply.
 */
#include "FieldStyle.h"

#include <kit/text/TextCut.h>

namespace {

// Where the character begins that holds this position.
qsizetype characterStart(const QString &text, qsizetype position)
{
    QTextBoundaryFinder characters = TextCut::finder(text);
    characters.setPosition(position);
    return characters.isAtBoundary() ? position : characters.toPreviousBoundary();
}

TextChange deletion(qsizetype start, qsizetype end) { return {start, end - start}; }

std::optional<TextChange> codeBefore(qsizetype end, const QString &text, const QList<EmoticonTable> &tables)
{
    // Searched only up to the end, so that nothing behind it can complete a code. A code that
    // stops earlier does not count.
    const QList<Emoticons::Found> found = Emoticons::find(text.left(end), tables);
    if (found.isEmpty() || found.last().end() != end) return {};
    return deletion(found.last().start, end);
}

} // namespace

FieldHeights FieldHeights::ofLines(int least, int most, double pixelSize, double padding)
{
    const auto heightOf = [&](int lines) {
        constexpr double anyWidth = 100;
        // Three lines are probed as three characters with two breaks between them, so the breaks
        // alone make the lines.
        const QString probe = u"字\n"_s.repeated(lines - 1) + u'字';
        return TextMeasurer::size(probe, {.pixelSize = pixelSize}, anyWidth).height() + padding;
    };
    return {.least = heightOf(least), .most = heightOf(most), .padding = padding};
}

double FieldHeights::around(double textHeight) const
{
    // With the default 30, 93 and 8, a text height of 50 gives 58, and one of 100 gives 93.
    const double height = textHeight + padding;
    return height <= oneLineUpTo ? least : qBound(least, height, most);
}

bool LengthRule::refuses(const QString &text, const TextChange &change) const
{
    if (kind == None || change.isDeletion()) return false;
    // The first kind looks at where the edit starts: with a most of 10, a long insertion at 9 goes
    // in whole. The others look at the size before the edit, so a text of exactly 10 still takes
    // one more.
    return kind == RefuseFromPosition ? change.start >= most : text.size() > most;
}

qsizetype LengthRule::kept(const QString &text) const
{
    return kind == Cut && text.size() > most ? characterStart(text, most) : text.size();
}

double FieldStyle::heightOf(const QString &text) const
{
    if (textHeight) return textHeight(text);
    const auto wrap = keepsWords ? TextMeasurer::Wrap::Words : TextMeasurer::Wrap::Characters;
    return TextMeasurer::size(text, {.pixelSize = pixelSize, .bold = bold, .wrap = wrap}, lineWidth).height();
}

TextChange FieldStyle::widenedBackspace(const QString &text, const TextChange &change) const
{
    if (!change.isDeletion()) return change;
    if (text.mid(change.start, change.length) != u"]")
        return deletion(characterStart(text, change.start), change.end());
    if (backspace == Backspace::KnownCode) return codeBefore(change.end(), text, emoticons).value_or(change);
    return backspace == Backspace::BracketsAtEnd && change.end() == text.size() ? deletionAtEnd(text)
                                                                                : change;
}

TextChange FieldStyle::deletionAtEnd(const QString &text) const
{
    const qsizetype end = text.size();
    if (end == 0) return {};
    const TextChange character = deletion(characterStart(text, end - 1), end);
    // Here a closing bracket takes the bracketed end under Character too, which widenedBackspace
    // does not do.
    if (!text.endsWith(u']')) return character;
    if (backspace == Backspace::KnownCode) return codeBefore(end, text, emoticons).value_or(character);
    return deletion(Emoticons::withoutLast(text).size(), end);
}

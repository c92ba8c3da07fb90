#include "TextCut.h"

#include <QGuiApplication>
#include <QRawFont>
#include <optional>

namespace {

char32_t characterAt(QStringView text, qsizetype place)
{
    const bool isPair =
        text[place].isHighSurrogate() && place + 1 < text.size() && text[place + 1].isLowSurrogate();
    return isPair ? QChar::surrogateToUcs4(text[place], text[place + 1]) : text[place].unicode();
}

// One of the app's fonts, and no other in its place.
QRawFont fontOf(const QString &family)
{
    QFont font = QGuiApplication::font();
    font.setFamilies({family});
    return QRawFont::fromFont(font);
}

// How far a text comes with so much room, when an emoji takes as much as several other units.
qsizetype endOf(qsizetype room, const QString &text, qsizetype mostEmoji)
{
    constexpr int roomOfEmoji = 4;
    if (text.size() <= qMin(room / roomOfEmoji, mostEmoji)) return text.size();
    const QList<qsizetype> emoji = TextCut::emojiIn(QStringView(text).left(room));
    auto next = emoji.begin();
    qsizetype end = 0;
    for (; end < text.size() && room > 0 && mostEmoji >= 0; ++end) {
        const bool isEmoji = next != emoji.end() && *next == end;
        next += isEmoji;
        mostEmoji -= isEmoji;
        room -= isEmoji ? roomOfEmoji : 1;
    }
    return end;
}

// One of the two letters that make a flag.
bool isHalfOfFlag(char32_t character) { return character >= 0x1f1e6 && character <= 0x1f1ff; }

} // namespace

// Qt takes a flag behind another emoji for two characters, but parts no letter from its accents. So two
// accents stand here in the place of a flag's second half.
QTextBoundaryFinder TextCut::finder(QString text)
{
    constexpr char16_t accent = 0x300;
    constexpr qsizetype half = 2;
    for (qsizetype place = text.indexOf(u'\xd83c'); place >= 0; place = text.indexOf(u'\xd83c', place + 1))
        if (place + half < text.size() && isHalfOfFlag(characterAt(text, place)) &&
            isHalfOfFlag(characterAt(text, place + half)))
            text.replace(place + half, half, QString(half, accent));
    return {QTextBoundaryFinder::Grapheme, text};
}

QString TextCut::left(const QString &text, qsizetype units)
{
    if (units <= 0) return u""_s;
    if (text.size() <= units) return text;
    // The finder reads all that it gets; what follows the cut tells whether it would split a character.
    QTextBoundaryFinder characters = finder(text.left(units + 2));
    characters.setPosition(units + 1);
    return text.left(characters.toPreviousBoundary());
}

QString TextCut::characters(const QString &text, int count)
{
    constexpr qsizetype longestCharacter = 64; // UTF-16 units; the longest emoji has 15
    const QString beginning = text.left(count * longestCharacter);
    QTextBoundaryFinder ends = finder(beginning);
    qsizetype end = 0;
    for (; count > 0 && end < beginning.size(); --count) end = ends.toNextBoundary();
    return text.left(end);
}

QString TextCut::abridged(const QString &text, qsizetype units)
{
    constexpr qsizetype longestCode = 12;
    if (text.size() <= units) return text;
    const qsizetype restOfCode = text.mid(units, longestCode).indexOf(u']') + 1;
    return left(text, units + restOfCode) + u"..."_s;
}

QString TextCut::forLines(const QString &text, int lines)
{
    constexpr qsizetype lineful = 100, mostEmoji = 250; // as many as a comment can hold
    const qsizetype end = endOf(qMin(lineful * lines, longestShown), text, mostEmoji);
    return end < text.size() ? abridged(text, end) : text;
}

QString TextCut::forField(const QString &text) { return left(text, endOf(longestShown, text, longestShown)); }

QList<qsizetype> TextCut::emojiIn(QStringView text)
{
    const QStringList families = QGuiApplication::font().families();
    std::optional<QRawFont> ofText, ofEmoji; // most texts need neither
    QList<qsizetype> places;
    for (qsizetype place = 0; place < text.size(); ++place) {
        const char32_t character = characterAt(text, place);
        if (character < 0x80 || QChar::script(character) > QChar::Script_Common) continue;
        if (!ofText) ofText = fontOf(families.value(0));
        if (ofText->supportsCharacter(character)) continue;
        if (!ofEmoji) ofEmoji = fontOf(families.value(1));
        if (ofEmoji->supportsCharacter(character)) places += place;
    }
    return places;
}

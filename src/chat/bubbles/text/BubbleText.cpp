/*
 * Builds the rich text of a chat bubble and measures it at the width that its label will have. The
 * text is escaped first, then emoticon codes become image tags, the markup is parsed, and links
 * are added before the label is sized. Parsing shortens the text, so ParsedPlaces moves the places
 * of mentions from the written text to the parsed one. A mention's link carries its number in the
 * list, by which mentionAt() finds it again.
 */
#include "BubbleText.h"

#include "NobCustomMethod.h"
#include "NobMarkupParser.h"

#include <QMap>
#include <numeric>

namespace BubbleText {

namespace {

constexpr double fontSize = 16;
constexpr QStringView greeting = u"你好,", arrival = u"上线啦!";

// Where the characters of a written text stand once it is parsed: an emoticon's code has become one
// character, and so has a typed "&lt".
class ParsedPlaces
{
public:
    ParsedPlaces(const QString &written, const QStringList &codes)
    {
        qsizetype done = 0;
        for (const QString &code : codes) {
            // Searching on from the end of the last code finds a repeated code at its next place,
            // not at the first one again.
            done = written.indexOf(code, done) + code.size();
            // A code that the table lacks stays in the text as it was typed, so nothing is lost
            // there.
            if (NobCustomMethod::emojiDic().contains(NobCustomMethod::nameIn(code)))
                m_lost[done] = code.size() - 1;
        }
        for (const QStringView entity : {u"&lt", u"&gt"})
            for (qsizetype at = written.indexOf(entity); at >= 0; at = written.indexOf(entity, at + 1))
                m_lost[at + entity.size()] = entity.size() - 1;
        // Turns the single losses into running totals, which works because the map is sorted by
        // place. "[大笑]&lt" has 3 lost at 4 and 2 at 7, which become 3 and 5.
        std::partial_sum(m_lost.begin(), m_lost.end(), m_lost.begin());
    }

    qsizetype of(qsizetype place) const
    {
        // The last entry at or before the place counts. With 3 lost at 4, place 4 becomes 1 and
        // place 3 stays 3.
        const auto later = m_lost.upperBound(place);
        return later == m_lost.begin() ? place : place - *std::prev(later);
    }

private:
    QMap<qsizetype, qsizetype> m_lost; // how many characters are gone before this place
};

bool liesWithin(const SysPresenter &mention, const QString &text)
{
    // In a text of 10 characters a mention from 4 with a name of 5 passes, since 4 + 5 = 9 is
    // still a place in it; a name of 6 fails.
    return mention.start && mention.end && *mention.start >= 0 && *mention.start <= *mention.end &&
           *mention.end < text.size() && *mention.start + mention.name.size() < text.size();
}

void fill(NobOHAttributedLabel &label, const QString &markup)
{
    label.setAttString(
        NobMarkupParser().attrStringFromMarkup(NobCustomMethod::inFontTag(markup)).setFont(fontSize));
}

} // namespace

RichText plain(const QString &text, const QColor &color)
{
    NobOHAttributedLabel label;
    creatAttributedLabel(NobCustomMethod::escapedString(text), label);
    NobCustomMethod::drawImage(label);
    label.setTextColor(color);
    return label.content();
}

RichText withMentions(const QString &text, const QList<SysPresenter> &mentions)
{
    NobOHAttributedLabel label;
    creatAttributedLabel(NobCustomMethod::escapedString(text), label, mentions, text);
    NobCustomMethod::drawImage(label);
    return label.content();
}

std::optional<SysPresenter> mentionAt(qsizetype place, const RichText &text,
                                      const QList<SysPresenter> &mentions)
{
    // The list must be the one given to withMentions(), in the same order, since a link knows just
    // the number.
    for (const RichLink &link : text.links())
        if (link.kind == RichLink::Name && place >= link.start && place < link.end() && !mentions.isEmpty())
            return mentions.value(link.address.toInt());
    return {};
}

RichText signIn(const QString &text)
{
    // In "你好,Ann上线啦!" the arrival stands at 6, less 3 for the greeting leaves a name of 3, linked
    // from place 3.
    const qsizetype nameLength = text.indexOf(arrival) - (text.contains(greeting) ? greeting.size() : 0);
    NobOHAttributedLabel label;
    label.setAutomaticallyAddLinksForType({});
    label.setText(text);
    label.addCustomLink({RichLink::Name, greeting.size(), nameLength});
    label.sizeToFit(widest);
    return label.content();
}

bool tellsOfSignIn(const QString &text) { return text.endsWith(arrival); }

void creatAttributedLabel(const QString &escaped, NobOHAttributedLabel &label)
{
    label.setUnderlineLinks(true);
    fill(label, NobCustomMethod::transformString(escaped, NobCustomMethod::emojiDic()));
    label.addCustomLinks(NobCustomMethod::addEmailArr(escaped) + NobCustomMethod::addPhoneNumArr(escaped) +
                         NobCustomMethod::addHttpArr(escaped));
    label.sizeToFit(widest);
}

void creatAttributedLabel(const QString &escaped, NobOHAttributedLabel &label,
                          const QList<SysPresenter> &mentions, const QString &written)
{
    const auto [markup, codes] =
        NobCustomMethod::oldEmojiTextwithtransformString(escaped, NobCustomMethod::emojiDic());
    label.setUnderlineLinks(false);
    fill(label, markup);
    const ParsedPlaces places(written, codes);
    for (qsizetype number = 0; number < mentions.size(); ++number) {
        const SysPresenter &mention = mentions[number];
        // A mention that is skipped remains plain text, and the later ones keep their numbers.
        if (!liesWithin(mention, written)) continue;
        // After "[大笑]" a mention of 4 characters written from 4 to 8 is linked from 1 to 5.
        const qsizetype start = places.of(*mention.start),
                        end = places.of(*mention.start + mention.written().size());
        label.addCustomLink({RichLink::Name, start, end - start, QString::number(number)});
    }
    label.addCustomLinks(NobCustomMethod::addPhoneNumArr(escaped) + NobCustomMethod::addHttpArr(escaped));
    label.sizeToFit(widest);
}

} // namespace BubbleText

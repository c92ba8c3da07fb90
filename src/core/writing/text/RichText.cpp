/*
 * Builds a text piece by piece: each piece goes to the end of one plain string, and lists beside
 * it say which stretches are coloured, isolated, pictures or links, by their places in that
 * string. Runs and images therefore stay in the order of the text, which the searches of
 * RichTextLayout rely on. Measuring comes last, since it stores the room that the layout reads and
 * may shorten the text for good.
 */
#include "RichText.h"

#include "RichTextLayout.h"

#include <cmath>
#include <kit/text/TextCut.h>

RichText &RichText::add(const QString &written)
{
    const qsizetype start = m_plain.size();
    // Cleaned before the search, because the places that are found count in this very string and
    // not in m_plain.
    const QString text = TextCut::forLines(written).replace(u'\t', u' ').remove(u'\r');
    const int side = m_style.emoticonSize;
    qsizetype done = 0;
    for (const Emoticons::Found &found : Emoticons::find(text, m_style.emoticons)) {
        append(text.mid(done, found.start - done));
        side > 0 ? addImage({side, side, found.emoticon.name}) : append(found.emoticon.picture);
        done = found.end();
    }
    append(text.mid(done));
    return findLinksIn(since(start)).isolate(since(start));
}

RichText &RichText::addName(const QString &name, double roomBehind)
{
    const qsizetype start = m_plain.size();
    append(name, {m_style.nameColor});
    if (roomBehind > 0) m_gaps.append({m_plain.size(), roomBehind});
    return isolate(since(start));
}

RichText &RichText::append(const QString &text, const RichInk &ink)
{
    if (!text.isEmpty() && ink != RichInk()) m_runs.append({{m_plain.size(), text.size()}, ink});
    m_plain += text;
    return *this;
}

RichText &RichText::addImage(RichImage image)
{
    image.location = m_plain.size();
    m_images.append(image);
    m_plain += placeholder;
    return *this;
}

RichText &RichText::findLinksIn(const Range &range)
{
    m_searched.append(range);
    for (RichLink link : RichLink::foundIn(m_plain.mid(range.start, range.length), m_style.findsLinks)) {
        // The range was searched alone, so places come back relative to it: a link at 3 in a range
        // that starts at 10 belongs at 13.
        link.start += range.start;
        m_foundLinks.append(link);
    }
    return *this;
}

RichText &RichText::isolate(const Range &range)
{
    if (range.start >= 0 && range.length > 0 && range.end() <= m_plain.size()) m_isolated.append(range);
    return *this;
}

RichText &RichText::addLink(const RichLink &link)
{
    // Subtracting cannot overflow as start + length might. In a text of 10, a link at 8 may have 2
    // characters but not 3.
    if (link.start >= 0 && link.length > 0 && link.length <= m_plain.size() - link.start)
        m_addedLinks.append(link);
    return *this;
}

RichText &RichText::removeAddedLinks()
{
    m_addedLinks.clear();
    return *this;
}

RichText &RichText::dressLinks(const std::function<void(RichLink &)> &dress)
{
    std::ranges::for_each(m_foundLinks, dress);
    std::ranges::for_each(m_addedLinks, dress);
    return *this;
}

RichText &RichText::setStyle(const RichTextStyle &style)
{
    m_style = style;
    m_foundLinks.clear();
    // findLinksIn notes each range again, so the list is emptied first, or it would grow while it
    // is walked through. Emoticons that add has already replaced stay as they are.
    for (const Range &range : std::exchange(m_searched, {})) findLinksIn(range);
    return *this;
}

RichText &RichText::setFont(double pixelSize)
{
    m_style.pixelSize = pixelSize;
    for (Run &run : m_runs) run.ink.face.clear();
    return *this;
}

RichText &RichText::setColor(const QColor &color)
{
    m_style.color = color;
    for (Run &run : m_runs) run.ink.color = color;
    return *this;
}

RichText &RichText::measure(double width)
{
    m_room = width;
    if (m_style.oneLine) keepToOneLine();
    const QSizeF needed = RichTextLayout::sizeOf(*this);
    // Fitted, both 40 and 40.2 become 41; otherwise the width is the room's and only the height is
    // rounded up.
    m_size = m_style.fitted ? QSizeF(std::floor(needed.width() + 1), std::floor(needed.height() + 1))
                            : QSizeF(width, std::ceil(needed.height()));
    return *this;
}

void RichText::keepToOneLine()
{
    constexpr qsizetype surelyTooLong = 1'000; // characters
    truncate(surelyTooLong);
    m_plain.replace(u'\n', u' ').replace(QChar::LineSeparator, u' ');
    m_style.wrap = TextMeasurer::Wrap::Characters;
    const auto fits = [this] { return RichTextLayout(*this).lines().lineCount() == 1; };
    if (fits()) return;
    QTextBoundaryFinder characters = TextCut::finder(m_plain);
    characters.setPosition(RichTextLayout(*this).firstLineLength());
    // Each cut also takes off the "…" of the round before. If 12 characters and "…" still break
    // into two lines, the boundary before is tried, down to "…" alone.
    do {
        truncate(characters.position());
        append(u"…"_s);
    } while (!fits() && characters.toPreviousBoundary() >= 0);
}

void RichText::truncate(qsizetype length)
{
    m_plain.truncate(length);
    // Cut to 10, a range of 5 from 8 keeps 2; one that starts at 12 gets -2, and shortenAll
    // removes it.
    const auto shorten = [length](auto &range) { range.length = qMin(range.length, length - range.start); };
    const auto shortenAll = [&](auto &ranges) {
        std::ranges::for_each(ranges, shorten);
        ranges.removeIf([](const auto &range) { return range.length <= 0; });
    };
    shortenAll(m_isolated);
    shortenAll(m_searched);
    shortenAll(m_foundLinks);
    shortenAll(m_addedLinks);
    m_runs.removeIf([length](const Run &run) { return run.range.start >= length; });
    for (Run &run : m_runs) shorten(run.range);
    m_images.removeIf([length](const RichImage &image) { return image.location >= length; });
    // A gap right at the cut stays, since it stands behind the last character that is kept; an
    // image there has lost its placeholder.
    m_gaps.removeIf([length](const Gap &gap) { return gap.place > length; });
}

QString RichText::spoken() const
{
    QString text;
    qsizetype done = 0;
    for (const RichImage &image : m_images) {
        text += m_plain.mid(done, image.location - done) + pictureOf(image);
        done = image.location + 1;
    }
    return (text + m_plain.mid(done)).trimmed();
}

QString RichText::pictureOf(const RichImage &image) const
{
    // "Faces/express_7.png" is tried as "express_7.png" and then as "express_7".
    const QString name = image.fileName.section(u'/', -1);
    for (const EmoticonTable &table : m_style.emoticons)
        for (const QString &known : {name, name.left(name.lastIndexOf(u".png"))})
            if (const QString picture = table.named(known).picture; !picture.isEmpty()) return picture;
    return {};
}

std::optional<RichLink> RichText::linkAt(qsizetype place) const
{
    for (const QList<RichLink> *links : {&m_foundLinks, &m_addedLinks})
        for (const RichLink &link : *links)
            if (place >= link.start && place < link.end()) return link;
    return {};
}

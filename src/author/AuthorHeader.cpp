/*
 * Computes the places of everything in an author's header before it is drawn. The lines come
 * first, the tags start below the last of them, and the height follows from the last tag, so the
 * steps in the constructor depend on their order.
 */
#include "AuthorHeader.h"

#include <kit/text/TextCut.h>
#include <kit/text/TextMeasurer.h>

namespace {

constexpr QRectF firstProfileLine{107.5, 52.5, 212.5, 16};
constexpr double profileLineStep = 21;
constexpr double highestTagLine = 109, aboveTags = 10;
constexpr double badgeHeight = 18, badgePadding = 10, badgeGap = 4.5, tagLineStep = 26, tagLineEnd = 312.5;
constexpr double tagPixelSize = 10, widestTag = 320;
constexpr double belowLastTagLine = 58; // from its top
constexpr int mostTags = 10, mostTagCharacters = 5;

QString shortTag(const QString &tag)
{
    // A beginning shorter than the tag means that something was cut: "abcdef" becomes "abcde...",
    // while "abcde" stays.
    const QString beginning = TextCut::characters(tag, mostTagCharacters);
    return beginning.size() < tag.size() ? beginning + u"..."_s : tag;
}

QStringList tagsOf(const QString &joined)
{
    QStringList tags;
    // Blank pieces, as between the commas of "a,,b", are skipped and do not count towards the ten.
    for (const QString &tag : joined.split(u','))
        if (const QString words = tag.simplified(); !words.isEmpty() && tags.size() < mostTags)
            tags << shortTag(words);
    return tags;
}

// Side by side from the start, in as many lines as they need.
QList<AuthorLabel> badgesOf(const QStringList &tags, const QPointF &start)
{
    QList<AuthorLabel> badges;
    QPointF next = start;
    for (const QString &tag : tags) {
        const double width = TextMeasurer::size(tag, {tagPixelSize}, widestTag).width() + 2 * badgePadding;
        // A badge that would end beyond x 312.5 starts a new line, 26 lower, at the first badge's
        // x.
        if (next.x() + width > tagLineEnd) next = {start.x(), next.y() + tagLineStep};
        badges.append({tag, {next, QSizeF(width, badgeHeight)}});
        next.rx() += width + badgeGap;
    }
    return badges;
}

} // namespace

AuthorHeader::AuthorHeader(const AuthorProfile &profile)
    : picture(profile.headIcon), name(profile.userName.isEmpty() ? u"匿名"_s : profile.userName)
{
    // The number of lines so far sets the place: the first is at y 52.5, the second at 73.5.
    for (const QString &line : profile.infoArray)
        lines.append({line, firstProfileLine.translated(0, profileLineStep * double(lines.size()))});
    const QPointF below = lines.isEmpty() ? QPointF() : lines.last().frame.bottomLeft();
    // Two lines end at 89.5, and 99.5 is raised to 109; three end at 110.5, so the tags start at
    // 120.5.
    const QPointF start(below.x(), qMax(below.y() + aboveTags, highestTagLine));
    tags = badgesOf(tagsOf(profile.uTag), start);
    // With neither tags nor lines this is 109 + 58 = 167, the default height in the header file.
    height = (tags.isEmpty() ? start.y() : tags.last().frame.top()) + belowLastTagLine;
}

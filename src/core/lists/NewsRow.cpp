/*
 * Turns news records and advertisements into rows ready for display, and keeps the marks of what
 * was read. Most values are worked out once, in the constructor, whereas date() makes its words
 * when asked. A mark set later therefore shows only in a row built afterwards or one whose read
 * member is updated.
 */
#include "NewsRow.h"

#include <core/formats/DotNetDateFormat.h>
#include <core/state/DefaultsKeys.h>
#include <kit/storage/UserDefaults.h>

namespace {

constexpr int picturesInARow = 3, mostComments = 9999, photoSetMethod = 1;

bool isSound(const QString &address)
{
    // What follows a question mark is not part of the ending: "a.MP3?x=1" counts as sound. With no
    // question mark, left(-1) gives the whole address.
    const QStringView path = QStringView(address).left(address.indexOf(u'?'));
    const auto endings = {u".mp3", u".m4a", u".aac", u".wav"};
    return std::any_of(endings.begin(), endings.end(),
                       [path](QStringView ending) { return path.endsWith(ending, Qt::CaseInsensitive); });
}

QString countText(int count)
{
    if (count <= 0) return {};
    // 9999 stays "9999", while 10000 becomes "9999+".
    return count > mostComments ? QString::number(mostComments) + u'+' : QString::number(count);
}

QStringList rowOfPictures(const News &item)
{
    const QStringList small = item.picMinMore.split(u'|', Qt::SkipEmptyParts);
    // Empty parts are dropped first, so "a||b|c|d" gives a, b and c, but "a|b" gives no pictures
    // at all.
    return small.size() >= picturesInARow ? small.first(picturesInARow) : QStringList();
}

QString pictureOf(const News &item)
{
    return item.newsPhoto.isEmpty() ? item.photos[u"PhotoAdress"].toString() : item.newsPhoto;
}

} // namespace

NewsRow::NewsRow(const News &item)
    : news(item), title(item.newsTitle), content(item.content),
      minutesOld(DotNetDateFormat::minutesWithinADay(item.createdDate)), picture(pictureOf(item)),
      pictures(rowOfPictures(item)), comments(countText(item.commentCount)), viewCount(item.viewCount),
      picCount(item.picCount), photoSet(item.publishMethod == photoSetMethod), sound(isSound(item.newsUrl)),
      onTop(item.onTop != 0), priced(!item.glodsArrDic.isEmpty()), locked(!item.AuthorityGroup.isEmpty()),
      read(ReadMarks::has(item))
{
}

// The news record stays at its defaults; a tap is taken only if the offer has a URL.
NewsRow::NewsRow(const AdNews &offer, const QString &place, bool wholeWidth)
    : offer(offer), place(place), title(offer.content), picture(offer.imageUrl), advertisement(true),
      wide(wholeWidth)
{
}

QString NewsRow::date() const
{
    return DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(news.createdDate);
}

namespace ReadMarks {

bool has(const News &news)
{
    const UserDefaults &defaults = UserDefaults::standard();
    // Both keys are asked whatever the item's kind. For an article the mere presence of the entry
    // counts, for a photo set its value.
    return defaults.has(DefaultsKeys::articleRead + news.newsId) ||
           defaults.flag(DefaultsKeys::photoSetRead + news.newsId);
}

void set(const News &news)
{
    if (news.publishMethod == photoSetMethod)
        UserDefaults::standard().set(DefaultsKeys::photoSetRead + news.newsId, true);
    else
        UserDefaults::standard().set(DefaultsKeys::articleRead + news.newsId, u"1"_s);
}

} // namespace ReadMarks

/*
 * Turns news items into the flat values that list rows show, and keeps the marks of what was read.
 * Each row takes its read mark from ReadMarks when it is built, so a mark set later shows only in
 * rows built anew.
 */
#include "NewsRow.h"

#include "DotNetDateFormat.h"

#include <QUrl>
#include <kit/UserDefaults.h>

namespace {

constexpr int pictureRow = 3;

// Only the path is looked at, in lower case, so "a.MP3?x=1" counts as sound.
bool isSound(const QString &address)
{
    static const QStringList endings{"mp3", "m4a", "aac", "wav", "amr", "ogg"};
    return endings.contains(QUrl(address).path().section(u'.', -1).toLower());
}

int kindOf(const News &news)
{
    // Sound is tested first and so wins over a photo set.
    if (isSound(news.newsUrl)) return NewsRow::Sound;
    return news.publishMethod == 1 ? NewsRow::PhotoSet : NewsRow::Article;
}

} // namespace

NewsRow::NewsRow(const News &news)
    : newsId(news.newsId), title(news.newsTitle), content(news.content),
      date(DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(news.createdDate)),
      picture(news.newsPhoto), kind(kindOf(news)), commentCount(news.commentCount), viewCount(news.viewCount),
      picCount(news.picCount), onTop(news.onTop != 0), priced(!news.glodsArrDic.isEmpty()),
      locked(!news.AuthorityGroup.isEmpty()), read(ReadMarks::has(news))
{
    // Empty pieces do not count: "a||b|c|d" gives a, b and c. With fewer than three the list stays
    // empty.
    const QStringList small = news.picMinMore.split(u'|', Qt::SkipEmptyParts);
    if (small.size() >= pictureRow) pictures = small.first(pictureRow);
}

QList<NewsRow> NewsRow::of(const QList<News> &items)
{
    QList<NewsRow> rows;
    rows.reserve(items.size());
    for (const News &item : items) rows.emplaceBack(item);
    return rows;
}

namespace ReadMarks {

// Photo sets and other items have separate keys, and either one counts here. For the first key its
// presence is enough, while the second must hold a true flag; set() writes them accordingly.
bool has(const News &news)
{
    const UserDefaults &defaults = UserDefaults::standard();
    return defaults.has(QStringLiteral("KeyDetail") + news.newsId) ||
           defaults.flag(QStringLiteral("KeyGallDetail") + news.newsId);
}

void set(const News &news)
{
    const bool isSet = news.publishMethod == 1;
    const QString key = isSet ? QStringLiteral("KeyGallDetail") : QStringLiteral("KeyDetail");
    UserDefaults::standard().set(key + news.newsId, isSet ? QVariant(true) : QVariant(QStringLiteral("1")));
}

} // namespace ReadMarks

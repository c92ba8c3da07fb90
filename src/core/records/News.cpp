/*
 * Builds a list item from the service's JSON or from a banner headline, and recognises a reply
 * whose items carry no ids. Either way the groups and prices that decide isPaid() come along.
 */
#include "News.h"

#include "HotSpot.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

News::News(const QJsonObject &reply) : PaidContent(reply)
{
    newsId = text(reply[u"NewsId"]);
    modifiedOn = text(reply[u"ModifiedOn"]);
    publishMethod = int32(reply[u"PublishMethod"]);
    newsUrl = text(reply[u"NewsUrl"]);
    newsPhoto = text(reply[u"NewsPhoto"]);
    createdDate = text(reply[u"CreatedDate"]);
    content = text(reply[u"Content"]);
    newsTitle = text(reply[u"Title"]);
    onTop = int32(reply[u"OnTop"]);
    viewCount = int32(reply[u"ViewCount"]);
    commentCount = int32(reply[u"CommentCount"]);
    // Anything but an object here leaves photos empty.
    photos = reply[u"Photos"].toObject();
    picCount = int32(reply[u"PicCount"]);
    praisesCount = int32(reply[u"PraisesCount"]);
    picMinMore = text(reply[u"PicMinMore"]);
    NewsState = text(reply[u"NewsState"]);
    contributorId = text(reply[u"ContributorId"]);
}

bool News::areBlank(const QJsonValue &array)
{
    const QJsonArray items = array.toArray();
    const auto isBlank = [](const QJsonValue &item) { return text(item[u"NewsId"]).isEmpty(); };
    // The first test is needed because all_of is true for an empty array. So [] is not blank,
    // while [{"NewsId":""}] is; one item with an id is enough for false.
    return !items.isEmpty() && std::all_of(items.begin(), items.end(), isBlank);
}

// What a headline lacks keeps its default: the counts are 0, and publishMethod 0 means an article.
News::News(const HotSpot &headline)
    : newsId(headline.newsId), newsUrl(headline.newsUrl), newsPhoto(headline.hotSpotPhoto),
      content(headline.content), newsTitle(headline.newsTitle), picMinMore(headline.picMinMore)
{
    // Members of the base cannot stand in the initialiser list above. With these two copied,
    // isPaid() answers as it does for the headline.
    AuthorityGroup = headline.AuthorityGroup;
    glodsArrDic = headline.glodsArrDic;
}

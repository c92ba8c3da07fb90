/*
 * Turns a favourite from the service's JSON into a record, and the record into a map and back for
 * keeping. Both archive directions go through eachField, so they always agree on keys and fields.
 * The archive keys are separate from the service's keys, which only the constructor uses.
 */
#include "MyFavorite.h"

#include <kit/text/Values.h>

using Values::flag;
using Values::int32;
using Values::text;

namespace {

// Visits the fields with the keys of the archive.
template <class Favorite, class Visit>
void eachField(Favorite &favorite, const Visit &visit)
{
    // These keys are the stored format: with one renamed, maps saved earlier no longer fill that
    // field. A field not visited here is neither saved nor restored.
    visit("content", favorite.content);
    visit("errorMsg", favorite.errorMsg);
    visit("newsId", favorite.newsId);
    visit("commentCount", favorite.commentCount);
    visit("praisesCount", favorite.praisesCount);
    visit("viewCount", favorite.viewCount);
    visit("favoriteDate", favorite.favoriteDate);
    visit("createdDate", favorite.createdDate);
    visit("favoriteCount", favorite.favoriteCount);
    visit("isSuccess", favorite.isSuccess);
    visit("forwardsCount", favorite.forwardsCount);
    visit("paperName", favorite.paperName);
    visit("partName", favorite.partName);
    visit("status", favorite.status);
    visit("onTop", favorite.onTop);
    // The archive says "favTitle" where the service says "Title"; the two must not be mixed up.
    visit("favTitle", favorite.favTitle);
    visit("newsPhoto", favorite.newsPhoto);
    visit("newsUrl", favorite.newsUrl);
    visit("modifiedOn", favorite.modifiedOn);
}

} // namespace

// Reads the service's reply only; a saved map goes through fromArchive instead.
MyFavorite::MyFavorite(const QJsonObject &reply)
{
    content = text(reply[u"Content"]);
    errorMsg = text(reply[u"ErrorMsg"]);
    newsId = text(reply[u"NewsId"]);
    commentCount = int32(reply[u"CommentCount"]);
    praisesCount = int32(reply[u"PraisesCount"]);
    viewCount = int32(reply[u"ViewCount"]);
    favoriteDate = text(reply[u"FavoriteDate"]);
    createdDate = text(reply[u"CreatedDate"]);
    favoriteCount = int32(reply[u"FavoriteCount"]);
    isSuccess = flag(reply[u"IsSuccess"]);
    forwardsCount = int32(reply[u"ForwardsCount"]);
    paperName = text(reply[u"PaperName"]);
    partName = text(reply[u"PartName"]);
    status = int32(reply[u"Status"]);
    onTop = flag(reply[u"OnTop"]);
    favTitle = text(reply[u"Title"]);
    newsPhoto = text(reply[u"NewsPhoto"]);
    newsUrl = text(reply[u"NewsUrl"]);
    modifiedOn = text(reply[u"ModifiedOn"]);
}

QVariantMap MyFavorite::archived() const
{
    QVariantMap values;
    // The visitor is generic because the fields are texts, numbers and flags; each goes into the
    // map as a QVariant of its own type.
    eachField(*this, [&values](const char *key, const auto &field) { values.insert(key, field); });
    return values;
}

MyFavorite MyFavorite::fromArchive(const QVariantMap &values)
{
    MyFavorite favorite;
    eachField(favorite, [&values](const char *key, auto &field) {
        // The field's own type, without the reference, picks the conversion. A missing key gives
        // an invalid QVariant and so the type's default: without "viewCount" the count becomes 0.
        field = values.value(key).value<std::remove_reference_t<decltype(field)>>();
    });
    return favorite;
}

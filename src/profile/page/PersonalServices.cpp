/*
 * Builds the form requests of the personal page and gives them to the shared NetEngine. The bodies
 * take user and app from withUserAndApp(), post() puts the news service's address before the path,
 * and the answer goes to the caller's callback.
 */
#include "PersonalServices.h"

#include <session/Endpoints.h>

namespace PersonalServices {

namespace {

JsonText withUserAndApp(JsonText body = {})
{
    return body.add("userId", NetEngine::userId()).add("appId", NetEngine::appId());
}

void post(const QString &path, const JsonText &body, QObject *del, NetEngine::Callback sel)
{
    const QString address = Endpoints::base(u"news"_s) + u"/Zenvor.BZQ.News.SV."_s + path;
    NetEngine::sharedInstance()->sendFormRequestWithDictionary(body, address, del, std::move(sel));
}

// This service wants its numbers as texts.
void queryComments(const QString &newOrOld, const QString &dateTime, QObject *del, NetEngine::Callback sel)
{
    // The row count goes out as the text "20"; newold is "0" for the newest page and "1" for older
    // ones.
    JsonText body = withUserAndApp().add("fetchCount", QString::number(rowsOfAPage)).add("newold", newOrOld);
    // The newest page starts from no time, and then the field is left out instead of being sent
    // empty.
    if (!dateTime.isEmpty()) body.add("datetime", dateTime);
    post(u"AppNews3SV.svc/QueryAppMyComments"_s, body, del, std::move(sel));
}

} // namespace

void queryNewestComments(QObject *del, NetEngine::Callback sel)
{
    queryComments(u"0"_s, {}, del, std::move(sel));
}

void queryOlderComments(const QString &dateTime, QObject *del, NetEngine::Callback sel)
{
    queryComments(u"1"_s, dateTime, del, std::move(sel));
}

void deleteComment(const QString &commentId, QObject *del, NetEngine::Callback sel)
{
    // The body starts with the comment's id, and user and app are added to it.
    post(u"CommentManagerSV.svc/DeleteComments"_s, withUserAndApp(JsonText().add("commentId", commentId)),
         del, std::move(sel));
}

void queryFavoriteCount(QObject *del, NetEngine::Callback sel)
{
    post(u"FavoritesQuerySV.svc/IFavoritesQuery/QueryFavoriteCount"_s, withUserAndApp(), del, std::move(sel));
}

} // namespace PersonalServices

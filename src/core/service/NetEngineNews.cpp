// The service calls for columns, lists, articles, praise and favourites.
#include "NetEngine.h"

#include <QUrl>
#include <core/state/UserControl.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

// Gives the base for request(), which adds a slash and the function: "AppNews2SV.svc" and
// "AddPraises" end as "AppNews2SV.svc/AddPraises".
QString service(const char *path)
{
    return Endpoints::base(u"news"_s) + u"/Zenvor.BZQ.News.SV."_s + QString::fromLatin1(path);
}

// Escapes what has a meaning in a query, so "a&b" becomes "a%26b" and stays one value.
QString encoded(const QString &id) { return QString::fromLatin1(QUrl::toPercentEncoding(id)); }

// The body for calls about an article on behalf of the current user, whose id is looked up when
// the body is built. A null newsId is left out.
JsonText appNewsUser(const QString &newsId)
{
    return JsonText()
        .add("appId", NetEngine::appId())
        .addIfGiven("newsId", newsId)
        .add("userId", NetEngine::userId());
}

// The same without the user, for the favourites calls on one article.
JsonText appNews(const QString &newsId)
{
    return JsonText().add("appId", NetEngine::appId()).addIfGiven("newsId", newsId);
}

// The members that both paged column calls share; each caller appends its own. Count and newold
// are sent even when the query was left at its defaults, which are 20 and 0, while the texts go in
// only when given.
JsonText pageBody(const NetEngine::PageQuery &query)
{
    return JsonText()
        .addIfGiven("partId", query.partId)
        .add("count", query.count)
        .addIfGiven("datetime", query.dateTime)
        .add("newold", query.newOrOld)
        .addIfGiven("modifytime", query.modifyTime)
        .addIfGiven("parentId", query.parentId);
}

} // namespace

void NetEngine::newsQueryFirstParts(const QString &appGroupUserId, const QString &accountType, QObject *del,
                                    Callback sel)
{
    JsonText body;
    body.add("paperId", appId());
    // The groups depend on the account type: with a null accountType they are left out too, even
    // if the caller gave some.
    if (!accountType.isNull()) body.add("accountType", accountType).addIfGiven("groupIds", appGroupUserId);
    request(service("AppNews4SV.svc"), "QueryFirstPartsAllV1", body, del, std::move(sel));
}

void NetEngine::v2newsQueryFirstPage(const QString &parentId, QObject *del, Callback sel)
{
    JsonText body;
    // Without a parent, top is left out as well, and the call goes out with a body that has no
    // members.
    if (!parentId.isNull()) body.add("parentId", parentId).add("top", 3);
    request(service("AppNews3SV.svc"), "QueryFirstPage", body, del, std::move(sel));
}

void NetEngine::v3getQueryFirstCarPage(const QString &partId, int orderStatus, QObject *del, Callback sel)
{
    // The service's names differ from the parameters: partId goes out as parentId and orderStatus
    // as type.
    const JsonText body = JsonText().add("parentId", partId).add("type", orderStatus).add("top", 3);
    request(service("AppNews3SV.svc"), "QueryFirstCarPage", body, del, std::move(sel));
}

void NetEngine::v2newsQueryParts(const PageQuery &query, QObject *del, Callback sel)
{
    // pageBody() returns a fresh body, so adding top here does not touch the one
    // v3newsQueryParts() builds.
    request(service("AppNews3SV.svc"), "QueryParts", pageBody(query).add("top", 3), del, std::move(sel));
}

void NetEngine::v3newsQueryParts(const PageQuery &query, int type, QObject *del, Callback sel)
{
    // Takes the same page query as v2newsQueryParts(), but adds a type and goes to another
    // function.
    const JsonText body = pageBody(query).add("type", type).add("top", 3);
    request(service("AppNews3SV.svc"), "QueryPartsCar", body, del, std::move(sel));
}

void NetEngine::getSyncData(const QString &partId, const QString &createTime, const QString &modifyTime,
                            int fetchCount, QObject *del, Callback sel)
{
    // createTime may be null and is then left out; modifyTime has no such check here, so callers
    // should have one to give.
    const JsonText body = JsonText()
                              .add("partId", partId)
                              .addIfGiven("createTime", createTime)
                              .add("modifyTime", modifyTime)
                              .add("fetchCount", fetchCount);
    request(service("AppNews2SV.svc"), "GetSyncData", body, del, std::move(sel));
}

void NetEngine::v3newsStatus(const QString &newsId, QObject *del, Callback sel)
{
    // The member is "newsid" in small letters here, unlike "newsId" in the other calls. JSON names
    // are case-sensitive, so keep the spelling.
    request(service("AppNews3SV.svc"), "QueryPartStatus", JsonText().addIfGiven("newsid", newsId), del,
            std::move(sel));
}

void NetEngine::searchNewsInfos(const QString &keyWord, int pageIndex, QObject *del, Callback sel)
{
    // The page size is fixed at 20, so a caller that works out whether more pages follow must
    // count with 20. The pageIndex is passed on as given, and the app's id goes out as paperId.
    const JsonText body = JsonText()
                              .add("keyWord", keyWord)
                              .add("paperId", appId())
                              .add("pageSize", 20)
                              .add("pageIndex", pageIndex);
    request(service("AppNewsSV.svc/IAppNews"), "SearchNewsInfos", body, del, std::move(sel));
}

void NetEngine::getNewsDetail(const QString &newsId, bool showImages, QObject *del, Callback sel)
{
    // The arguments travel in the address, so both ids are encoded and no body is given. With the
    // id "a b" and images wanted, it begins "GetNews?Id=a%20b&addCount=1&needImage=1".
    const QString function = u"GetNews?Id="_s + encoded(newsId) + u"&addCount=1&needImage="_s +
                             (showImages ? u'1' : u'0') + u"&appId="_s + encoded(appId());
    request(Endpoints::base("news") + u"/NewsBrowse"_s, function, std::nullopt, del, std::move(sel));
}

void NetEngine::phoneUserQueryNewsDetails(const QString &newsId, QObject *del, Callback sel)
{
    // Sends the current user's id along with the article's, which getNewsDetail() does not.
    request(service("PhoneUserSV.svc"), "QueryNewsDetailsById", appNewsUser(newsId), del, std::move(sel));
}

void NetEngine::readCount(const QString &newsId, QObject *del, Callback sel)
{
    // The service is published below two slashes in a row.
    request(service("NewsQuerySV.svc"), "/INewsQuery/QueryViewCount", JsonText().add("newsId", newsId), del,
            std::move(sel));
}

void NetEngine::v3NewsQueryRecommends(const QString &newsId, QObject *del, Callback sel)
{
    // A null id leaves a body without members; the call is still sent.
    request(service("AppNews3SV.svc"), "QueryRecommends", JsonText().addIfGiven("newsId", newsId), del,
            std::move(sel));
}

void NetEngine::newsGetAuthors(const QString &newsId, QObject *del, Callback sel)
{
    request(service("AppNews2SV.svc"), "GetAuthorsByNewsId", JsonText().addIfGiven("newsId", newsId), del,
            std::move(sel));
}

void NetEngine::newsQueryNewsByAuthorId(const QString &authorId, int count, const QString &dateTime,
                                        int newOrOld, QObject *del, Callback sel)
{
    // Pages like the column lists: newold 1 with a date asks for what is older than it. A null
    // date is left out, which suits the first page.
    const JsonText body = JsonText()
                              .add("count", count)
                              .addIfGiven("datetime", dateTime)
                              .add("newold", newOrOld)
                              .add("appId", appId())
                              .addIfGiven("authorId", authorId);
    request(service("AppNews2SV.svc"), "QueryNewsByAuthorId", body, del, std::move(sel));
}

void NetEngine::reportNews(const QString &content, const QString &newsId, const QString &newsTitle,
                           QObject *del, Callback sel)
{
    // The user's id comes from the stored profile and the name from the session. Without a profile
    // a blank one stands in, so the report can still be sent, with no id in it. A null content
    // leaves out Description.
    const JsonText report =
        JsonText()
            .add("AppId", appId())
            .add("AppPackageId", packageId())
            .add("NewsTitle", newsTitle)
            .add("NewsId", newsId)
            .add("ClientVersion", Bundle::infoText(Bundle::version))
            .add("OpinionInfoType", 1)
            .add("UserId", UserControl::currentUserMessage().value_or(UserMessage()).userId)
            .add("UserName", session()->getUserAccount())
            .addIfGiven("Description", content);
    // The report is nested as one member, feedbackDto, and goes to another base address than the
    // news calls.
    request(Endpoints::base("wlt") + u"/Zenvor.BZQ.WLT.SV.AppFeedbackSV.svc"_s, "SubmitAppFeekback",
            JsonText().add("feedbackDto", report), del, std::move(sel));
}

void NetEngine::newsPraisesAndStep(const QString &userId, const QString &newsId, const QString &type,
                                   const QString &userName, const QString &accountType, QObject *del,
                                   Callback sel)
{
    // The first value that is missing ends the body.
    JsonText body;
    // The order matters, because a null cuts off all that follows. With userName null, the body
    // holds appId, userId, newsId and type, and accountType is dropped even if given.
    const std::pair<const char *, QString> members[] = {
        {"appId", appId()}, {"userId", userId},       {"newsId", newsId},
        {"type", type},     {"SenderName", userName}, {"AccountType", accountType}};
    for (const auto &[name, value] : members) {
        // Tests for null, not for empty: an empty text is added and the loop goes on.
        if (value.isNull()) break;
        body.add(QString::fromLatin1(name), value);
    }
    request(service("AppNews4SV.svc"), "NewsPraisesAndStep", body, del, std::move(sel));
}

void NetEngine::loadNewsPraiseAndStepCount(const QString &newsId, QObject *del, Callback sel)
{
    // The user is the current one, whereas newsPraisesAndStep() takes the id from its caller.
    const JsonText body = JsonText().add("appId", appId()).add("newsId", newsId).add("userId", userId());
    request(service("AppNews4SV.svc"), "LoadNewsPraiseAndStepCount", body, del, std::move(sel));
}

void NetEngine::newsAddPraises(const QString &newsId, QObject *del, Callback sel)
{
    // Adding, removing and querying praise send the same body; the function's name alone tells
    // them apart.
    request(service("AppNews2SV.svc"), "AddPraises", appNewsUser(newsId), del, std::move(sel));
}

void NetEngine::newsRemovePraises(const QString &newsId, QObject *del, Callback sel)
{
    request(service("AppNews2SV.svc"), "RemovePraises", appNewsUser(newsId), del, std::move(sel));
}

void NetEngine::newsQueryPraises(const QString &newsId, QObject *del, Callback sel)
{
    request(service("AppNews2SV.svc"), "QueryPraises", appNewsUser(newsId), del, std::move(sel));
}

void NetEngine::newsQueryPraisesAndFavorites(const QString &userId, QObject *del, Callback sel)
{
    // The parameter hides the member function userId() here, so the caller decides whose marks are
    // fetched.
    const JsonText body = JsonText().add("userId", userId).add("appId", appId());
    request(service("AppNews2SV.svc"), "QueryPraisesAndFavorites", body, del, std::move(sel));
}

void NetEngine::fqGetAppFavorites(int fetchCount, const QString &dateTime, int newOrOld, QObject *del,
                                  Callback sel)
{
    // A null dateTime is left out, while the direction in newold is sent regardless. The list is
    // asked for by the current user's id, unlike the calls below for one article.
    const JsonText body = JsonText()
                              .add("appId", appId())
                              .addIfGiven("datetime", dateTime)
                              .add("userId", userId())
                              .add("newold", newOrOld)
                              .add("fetchCount", fetchCount);
    request(service("FavoritesQuerySV.svc/IFavoritesQuery"), "GetAppFavorites", body, del, std::move(sel));
}

void NetEngine::fqQueryFavorite(const QString &newsId, QObject *del, Callback sel)
{
    // Asks the query service, while adding and removing go to the manager service. The body names
    // no user; what accompanies it is the withCredential setting that send() puts on every
    // request.
    request(service("FavoritesQuerySV.svc/IFavoritesQuery"), "QueryFavorite", appNews(newsId), del,
            std::move(sel));
}

void NetEngine::fqAddAppFavorite(const QString &newsId, QObject *del, Callback sel)
{
    // The path ends in the service's interface name, to which request() adds the function; without
    // that part the address would be another one.
    request(service("FavoritesManagerSV.svc/IFavoritesManager"), "AddAppFavorite", appNews(newsId), del,
            std::move(sel));
}

void NetEngine::fqRemoveAppFavorite(const QString &newsId, QObject *del, Callback sel)
{
    // Mirrors fqAddAppFavorite() in service and body, so a change to how one names the article
    // belongs in both.
    request(service("FavoritesManagerSV.svc/IFavoritesManager"), "RemoveAppFavorite", appNews(newsId), del,
            std::move(sel));
}

// The service calls for comments, users, organisations and the app itself.
#include "NetEngine.h"

#include <QUrl>
#include <QUuid>
#include <core/state/UserControl.h>
#include <kit/network/HttpClient.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>

namespace {

// Puts the slash between the host's base address and the path itself, so the paths are written
// without a leading one. service("news", commentQuery) gives the base for "news", then
// "/Zenvor.BZQ.News.SV.CommentQuerySV.svc/ICommentQuery". The operation is not part of it; each
// caller hands that to request() as a separate argument.
QString service(const char *host, const char *path)
{
    return Endpoints::base(QString::fromLatin1(host)) + u'/' + QString::fromLatin1(path);
}

// The four paths of the "news" host go on to an interface name after ".svc"; the four below them
// stop at ".svc". Both forms are handed to service() as they stand.
const char commentManager[] = "Zenvor.BZQ.News.SV.CommentManagerSV.svc/ICommentManager";
const char commentQuery[] = "Zenvor.BZQ.News.SV.CommentQuerySV.svc/ICommentQuery";
const char userQuery[] = "Zenvor.BZQ.News.SV.UserQuerySV.svc/IUserQuery";
const char userManager[] = "Zenvor.BZQ.News.SV.UserManagerSV.svc/IUserManager";
const char startImages[] = "Zenvor.BZQ.App.SV.StartImgSV.svc";
const char shareInfo[] = "Zenvor.BZQ.App.SV.ShareInfoSV.svc";
const char organisations[] = "Zenvor.BZQ.WKN.SV.OrganizationQuerySV.svc";
const char shortLinks[] = "Zenvor.VDQ.ShortUrl.SV.ShortUrlManageSV.svc";

// The fields that both ways of sending a comment have in common. It returns a fresh object by
// value, so what a caller adds afterwards stays in that one request. The news id travels as
// "newId" here, while the two comment queries send it as "newsId"; the keys cannot be shared
// between them.
JsonText commentBody(const NetEngine::CommentDraft &draft)
{
    return JsonText()
        .addIfGiven("newId", draft.newsId)
        .addIfGiven("commentId", draft.commentId)
        .addIfGiven("content", draft.content)
        .addIfGiven("geographicInfo", draft.geographicInfo)
        .addIfGiven("location", draft.location)
        .addIfGiven("parentId", draft.parentId)
        .addIfGiven("toUserId", draft.toUserId);
}

// The whole body for calls that tell only which app is asking, and the start of one for calls that
// add to it, such as checkVersionUpdate.
JsonText appBody() { return JsonText().add("appId", NetEngine::appId()); }

} // namespace

void NetEngine::v3newsSendCommentInfo(const CommentDraft &draft, const QString &voices, QObject *del,
                                      Callback sel)
{
    request(service("news", commentManager), "SendComments", commentBody(draft).addIfGiven("voices", voices),
            del, std::move(sel));
}

// The app and the user come from the caller here. Inside this method the parameter appId hides the
// member function appId(), so the app's own id would have to be written as NetEngine::appId().
void NetEngine::v4newsSendCommentInfo(const CommentDraft &draft, const QString &appId,
                                      const QString &sendName, const QString &userId, QObject *del,
                                      Callback sel)
{
    const JsonText body = commentBody(draft)
                              .addIfGiven("appId", appId)
                              .addIfGiven("sendName", sendName)
                              .addIfGiven("userId", userId);
    request(service("news", commentManager), "SendCommentNew", body, del, std::move(sel));
}

// Both counts are ints and are added as numbers, whereas v3newsComment gives the same operation
// its counts as texts.
void NetEngine::cqQueryNewsComments(const QString &newsId, const QString &dateTime, int commentCount,
                                    int replyCount, int newOrOld, QObject *del, Callback sel)
{
    const JsonText body = JsonText()
                              .add("newsId", newsId)
                              .add("appId", appId())
                              .addIfGiven("datetime", dateTime)
                              .add("commentCount", commentCount)
                              .add("replyCount", replyCount)
                              .add("newold", newOrOld);
    request(service("news", commentQuery), "QueryAppNewsCommentsNew", body, del, std::move(sel));
}

// Asks the same operation as cqQueryNewsComments, but sends neither "appId" nor "datetime".
// Letting one call the other would change both the set of fields and the type of the counts.
void NetEngine::v3newsComment(const QString &newsId, int newOrOld, QObject *del, Callback sel)
{
    // The photo sets' counts are fixed, and travel as texts.
    const JsonText body = JsonText()
                              .addIfGiven("newsId", newsId)
                              .add("commentCount", "0")
                              .add("replyCount", "20")
                              .add("newold", newOrOld);
    request(service("news", commentQuery), "QueryAppNewsCommentsNew", body, del, std::move(sel));
}

void NetEngine::getUserInfo(const QString &userId, QObject *del, Callback sel)
{
    request(service("news", userQuery), "QueryUserById", JsonText().addIfGiven("userId", userId), del,
            std::move(sel));
}

// Differs from getUserInfo in the operation, in the app id it adds and in the session it clears
// first.
void NetEngine::getUserInforMations(const QString &userId, QObject *del, Callback sel)
{
    // Has to come before request(), so that the query goes out after the clearing. The client is
    // the shared instance through which shareToZVSquare sends too, so the effect is not confined
    // to this call.
    HttpClient::instance().clearSession();
    const JsonText body = JsonText().addIfGiven("userId", userId).add("appId", appId());
    request(service("news", userQuery), "QueryAppUserInfo", body, del, std::move(sel));
}

// The fields are gathered in an inner object and sent under "userInfoDTO", with capitalised keys;
// umSetUserPhotoBase64 talks to the same service with a flat body and small initials.
void NetEngine::updateUserInfo(const ProfileChange &change, QObject *del, Callback sel)
{
    JsonText user;
    user.addIfGiven("UserName", change.nickName);
    // Zero stands for "not changed" and leaves the key out: sex 1 sends "Sex" as 1, sex 0 sends
    // nothing. A value of 0 can therefore not be set through this call. The condition is also why
    // the object is built in steps and not in one chain.
    if (change.sex != 0) user.add("Sex", change.sex);
    user.addIfGiven("Photo", change.base64Photo)
        .addIfGiven("Personalized", change.personalized)
        .addIfGiven("UserId", change.userId);
    request(service("news", userManager), "UpDateUserInfo", JsonText().add("userInfoDTO", user), del,
            std::move(sel));
}

void NetEngine::umSetUserPhotoBase64(const QString &photo, const QString &userId, QObject *del, Callback sel)
{
    const JsonText body = JsonText().addIfGiven("userPhoto", photo).addIfGiven("userId", userId);
    request(service("news", userManager), "SetUserPhotoBase64", body, del, std::move(sel));
}

void NetEngine::newsGetUserInfo(const QString &userId, QObject *del, Callback sel)
{
    request(service("wux", "Zenvor.BZQ.WUX.SV.UserSV.svc"), "GetUserInfoNewDTO",
            JsonText().addIfGiven("userId", userId), del, std::move(sel));
}

void NetEngine::orgGetInfoBySubId(const QString &subId, QObject *del, Callback sel)
{
    request(service("wux", "Zenvor.BZQ.WUX.SV.OrganizationSV.svc"), "GetOrgInfoBySubId",
            JsonText().addIfGiven("SubId", subId), del, std::move(sel));
}

// The id goes out as "orgId" to the "wkn" host; orgGetInfoBySubId asks another service on another
// host, with the key "SubId".
void NetEngine::orgGetInfoByOwnId(const QString &orgId, QObject *del, Callback sel)
{
    request(service("wkn", organisations), "GetOrgBaseInfoById", JsonText().addIfGiven("orgId", orgId), del,
            std::move(sel));
}

// The owner's id travels under the key "orgId", the same as in orgGetInfoByOwnId; only the
// operation tells the two requests apart.
void NetEngine::appOrgForeignInfo(const QString &ownerId, QObject *del, Callback sel)
{
    request(service("wkn", organisations), "GetOrgForeignInfoById", JsonText().add("orgId", ownerId), del,
            std::move(sel));
}

// The user is no parameter: userId() is read while the body is built, so the request is about
// whoever is the user at the moment of the call.
void NetEngine::appGroupUserQuery(QObject *del, Callback sel)
{
    request(service("sns", "Zenvor.BZQ.SNS.SV.AppGroupUserQuerySV.svc"), "GetGroupsOfUser",
            appBody().add("userId", userId()), del, std::move(sel));
}

void NetEngine::checkVersionUpdate(const QString &version, QObject *del, Callback sel)
{
    // auditStatus() is asked anew at each call and changes only the operation; the body is the
    // same for both. "hostType" is the text "2", not a number.
    request(service("app", "Zenvor.BZQ.App.SV.AppManagerSV.svc"),
            auditStatus() ? "AppCheckUpdate" : "CheckIsUpdate",
            appBody().add("currentVersion", version).add("hostType", "2"), del, std::move(sel));
}

// Identifies the app by packageId() under "packId", so appBody() does not fit here.
void NetEngine::launchGetFaceAndStartImg(QObject *del, Callback sel)
{
    request(service("appinfo", startImages),
            auditStatus() ? "GetNewAppFaceAndStartImg" : "GetOldAppFaceAndStartImg",
            JsonText().add("packId", packageId()), del, std::move(sel));
}

void NetEngine::getAppBackgroundImage(QObject *del, Callback sel)
{
    // The two names differ by "New" alone, while the start images have a "New" and an "Old" form.
    // The names follow no common pattern, so each is written out in full.
    request(service("appinfo", startImages),
            auditStatus() ? "GetNewAppBackgroundImage" : "GetAppBackgroundImage", appBody(), del,
            std::move(sel));
}

void NetEngine::bpGetAppShareContentInfos(QObject *del, Callback sel)
{
    request(service("appinfo", shareInfo), auditStatus() ? "GetAppShareContent" : "GetAppShareContentInfos",
            appBody(), del, std::move(sel));
}

// Uses one operation whatever auditStatus() says, unlike the share texts from the same service.
void NetEngine::getAppOwnerType(QObject *del, Callback sel)
{
    request(service("appinfo", shareInfo), "GetAppOwnerType", appBody(), del, std::move(sel));
}

void NetEngine::adActivateAD(int productType, const QString &adId, int activateType, const QString &authorId,
                             QObject *del, Callback sel)
{
    // "IsAnon" is the opposite of hasCerUserLogin(): with such a login it is false, without one
    // true. "UserId" is filled from userId() in both cases.
    const JsonText activation = JsonText()
                                    .add("AppId", appId())
                                    .add("UserId", userId())
                                    .addIfGiven("ADId", adId)
                                    .add("ActivateType", activateType)
                                    .addIfGiven("AuthorId", authorId)
                                    .add("IsAnon", !UserControl::hasCerUserLogin())
                                    .add("ProductType", productType);
    // A single activation still travels as a list of one under "dtos".
    request(service("wqv", "Zenvor.BZQ.WQV.SV.AdComponentSV.svc"), "ActivateAD",
            JsonText().add("dtos", QList<JsonText>{activation}), del, std::move(sel));
}

void NetEngine::shortUrlGen(const QString &newsId, QObject *del, Callback sel)
{
    // The id becomes the value of a query, so its reserved characters must be encoded first: "a&b"
    // turns into "a%26b", where a bare "&" would begin another parameter. The encoded bytes are
    // plain ASCII, so reading them as Latin-1 loses nothing.
    const QString id = QString::fromLatin1(QUrl::toPercentEncoding(newsId));
    shortUrlGenForAddress(Endpoints::base("news") + u"/view/Index?id="_s + id, del, std::move(sel));
}

// Takes a finished address and passes it on unchanged, so anything that needs percent-encoding
// must have it already, as shortUrlGen sees to for the news id.
void NetEngine::shortUrlGenForAddress(const QString &sourceUrl, QObject *del, Callback sel)
{
    request(service("short", shortLinks), "GenShortUrl", JsonText().add("longUrl", sourceUrl), del,
            std::move(sel));
}

void NetEngine::gameGetNoPlayed(QObject *del, Callback sel)
{
    // std::nullopt stands in the place of the body: the call has no parameters, and not even an
    // empty object is given.
    request(service("game", "Zenvor.BZQ.Game.BP.GameBP.svc"), "GetNoPlayedGames", std::nullopt, del,
            std::move(sel));
}

// Fills an HttpRequest itself instead of going through request(), because it sets its own headers,
// timeout and credential. There is no callback, so the caller learns nothing of the outcome.
void NetEngine::shareToZVSquare(const QVariantMap &content, int timeout)
{
    // A key that the map lacks gives an empty text, and a number is turned into its digits, so 4
    // becomes "4".
    const auto value = [&](const char *key) { return content.value(QLatin1String(key)).toString(); };
    // A new UUID is made for each post, so sharing the same content twice sends two different ids.
    // "AppId" and "AppName" are the app's own; the other texts come from the map.
    const JsonText post = JsonText()
                              .add("KQSInfoId", QUuid::createUuid().toString(QUuid::WithoutBraces))
                              .add("AppId", appId())
                              .add("Content", value("content"))
                              .add("PhotoUrl", value("photoUrl"))
                              .add("SmPhotoUrl", value("smPhotoUrl"))
                              .add("Source", value("source"))
                              .add("UserIcon", value("userIcon"))
                              .add("UserId", value("userId"))
                              .add("UserName", value("userName"))
                              .add("AppName", Bundle::infoText(Bundle::displayName))
                              .add("AppType", value("appType"))
                              .add("Title", value("title"))
                              .add("ShareUrl", value("shareUrl"));
    HttpRequest request;
    // With no request() to take the operation, its name "AddPicFromUrl" is the last part of the
    // path.
    request.address = service("square", "Zenvor.BZQ.KQS.SV.KQSAddDataSV.svc/AddPicFromUrl");
    request.headers = {{"ApplicationContext", {}}, {"Content-Type", "application/json; charset=utf-8"}};
    request.body = JsonText().add("dto", post).utf8();
    request.timeout = timeout;
    request.withCredential = true;
    // The reply is dropped, whether the post succeeded or failed.
    HttpClient::instance().send(request, this, [](const HttpReply &) {});
}

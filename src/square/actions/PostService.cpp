/*
 * Turns praises, comments and deletions into requests and works the replies into the program. Each
 * act builds a body and a PostChange that describes it, and send() carries both. When the service
 * confirms, receive() applies the change to the store, then emits changed(), and only then is the
 * caller's function called. A refusal or a missing answer changes nothing and goes to the caller
 * alone.
 */
#include "PostService.h"

#include <core/writing/KeptText.h>
#include <kit/Clock.h>
#include <kit/text/Values.h>
#include <memory>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>
#include <square/text/HDFacePlist.h>

namespace {

// Praises and comments are wrapped in "dto"; withdrawals and deletions send their members bare.
QJsonObject asDto(const QJsonObject &members) { return {{u"dto"_s, members}}; }

QJsonObject praiseBody(const HDNoticePraise &praise, const PostManner &manner)
{
    // Only the name is emptied here, since actingUser() has already cleared the icon. The key of
    // the author's id is spelled as the manner says.
    return asDto({{u"UserId"_s, praise.userid},
                  {u"UserName"_s, manner.tellsWhoActs ? praise.userinfo.name : u""_s},
                  {u"UserIcon"_s, praise.userinfo.headerIcon},
                  {u"AppId"_s, HDUserDefault::appId()},
                  {u"KQSInfoId"_s, praise.noticeid},
                  {u"Id"_s, praise.praiseid},
                  {manner.praiseAuthorKey, praise.cometUserId}});
}

QJsonObject withdrawalBody(const HDNoticePraise &praise)
{
    return {
        {u"userId"_s, praise.userid}, {u"supportId"_s, praise.praiseid}, {u"KQSInfoId"_s, praise.noticeid}};
}

QJsonObject commentBody(const HDNoticeComment &comment)
{
    return asDto({{u"UserId"_s, comment.userid},
                  {u"UserIcon"_s, comment.userinfo.headerIcon},
                  {u"UserName"_s, comment.userinfo.name},
                  {u"AppId"_s, HDUserDefault::appId()},
                  {u"CometContent"_s, comment.content},
                  {u"CometUserId"_s, comment.replyuid},
                  {u"Id"_s, comment.noticecommentid},
                  {u"KQSInfoId"_s, comment.noticeid},
                  {u"CometAudio"_s, u""_s}});
}

// The name stays in any case, so that the praise or comment put into the store still bears it.
HDOrgUserInfoShortDTO actingUser(const PostManner &manner)
{
    HDOrgUserInfoShortDTO user = HDUserDefault::user();
    if (!manner.tellsWhoActs) user.headerIcon.clear();
    return user;
}

} // namespace

// Never destroyed: the requests under way are its children, and cannot end after the application object.
PostService &PostService::instance()
{
    static auto *service = new PostService;
    return *service;
}

QString PostService::keptTextKey(const QString &postId)
{
    // Case is folded, so ids that differ only in case share one kept text.
    return KeptText::claim(u"square/"_s + postId.toCaseFolded());
}

void PostService::userPraise(HDNoticePraise praise, const PostManner &manner, Ended ended)
{
    praise.userinfo = actingUser(manner);
    praise.time = HDCommonCore::parseParamDate(Clock::now());
    // Reads the old flag and sets the new one in one step. With "0" the praise is given, with "1"
    // it is withdrawn; the praise carried in the change says "1" either way.
    const bool withdraws = Values::flag(QVariant(std::exchange(praise.issupport, u"1"_s)));
    if (withdraws)
        send(u"DelSupport"_s, withdrawalBody(praise),
             {PostChange::PraiseWithdrawn, praise.noticeid, {}, praise}, std::move(ended));
    else
        send(u"AddSupport"_s, praiseBody(praise, manner), {PostChange::Praised, praise.noticeid, {}, praise},
             std::move(ended));
}

void PostService::sendComment(const HDNoticeMain &post, const QString &text, const PostManner &manner,
                              Ended ended)
{
    // The comment answers the post's author, never another comment.
    const HDNoticeComment comment{.noticeid = post.noticeid,
                                  .noticecommentid = HDCommonCore::GUID(),
                                  .userid = HDUserDefault::userId(),
                                  .userinfo = actingUser(manner),
                                  .replyuid = post.userid,
                                  .replyuserinfo = post.userinfo,
                                  .content = HDFacePlist::sharedInstance().formatMsgText(text).trimmed()};
    // Shared, because the closure that outlives this call must hold the same object, and
    // std::function needs closures that can be copied.
    const auto kept = std::make_shared<KeptText>();
    // The text is kept as typed, before the request leaves and without the formatting and trimming
    // of the comment's content, so that it can stand in the field again.
    kept->keep(keptTextKey(post.noticeid), text);
    send(u"AddComment"_s, commentBody(comment), {PostChange::Commented, post.noticeid, comment},
         [kept, ended](const PostOutcome &outcome) {
             // Only a confirmed comment drops the text. After a refusal or silence it is released,
             // to be taken up again by the next keyboard for this post.
             outcome.kind == PostOutcome::Done ? kept->drop() : kept->release();
             ended(outcome);
         });
}

void PostService::deletePost(const HDNoticeMain &post, Ended ended)
{
    send(u"DelKQSInfo"_s, {{u"UserId"_s, post.userid}, {u"KQSInfoId"_s, post.noticeid}},
         {PostChange::Deleted, post.noticeid}, std::move(ended));
}

void PostService::send(const QString &method, const QJsonObject &body, PostChange change, Ended ended)
{
    // The service is the context of the request and is never destroyed, so a reply is still
    // handled when the asking screen has gone.
    HDHttpRequest::requestWithURL(
        SquareAddress::addData(method), body, this,
        [this, change, ended](const QJsonValue &reply) { ended(receive(reply, change)); },
        [change, ended] {
            ended({PostOutcome::Unanswered, {}, change});
        },
        HDHttpRequest::Outcome);
}

PostOutcome PostService::receive(const QJsonValue &reply, PostChange change)
{
    // A reply that is no JSON object counts as no answer, and not as a refusal.
    if (!reply.isObject()) return {PostOutcome::Unanswered, {}, change};
    if (!Values::flag(reply[u"IsSuccess"])) {
        const QString message = Values::text(reply[u"Message"]);
        return {PostOutcome::Refused, HDCommonCore::isBlankString(message) ? QString() : message, change};
    }
    const QDateTime stored = HDCommonCore::getDate(Values::text(reply[u"Data"][u"SubTime"]));
    // The time is the service's, not the device's. It is set for each kind of change, but matters
    // only for a comment.
    change.comment.time = HDCommonCore::dateToString(stored, HDCommonCore::postTimeFormat);
    // The store comes before the signal, so that a listener who reads it finds the change there.
    change.applyToStore();
    Q_EMIT changed(change);
    return {PostOutcome::Done, {}, change};
}

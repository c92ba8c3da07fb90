/*
 * Sends comments and answers through NetEngine and tells the outcome in toasts. send puts the text
 * into a KeptText before the request leaves, and the callback carries that hold along with target,
 * words and owner. On success answered drops the kept text; otherwise it releases it, so that it
 * waits for its writer. The request belongs to the one CommentSender and not to the screen, so it
 * goes on when the owner is deleted.
 */
#include "CommentSender.h"

#include <core/doors/ProfileDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/dialogs/Hud.h>
#include <kit/text/Values.h>
#include <memory>

namespace {

QString senderName()
{
    if (!UserControl::hasCerUserLogin()) return u"匿名"_s;
    const QString name = UserControl::currentUserMessage().value_or(UserMessage()).userName;
    // A user without a name is told apart from a guest: 佚名 here, 匿名 above.
    return name.isEmpty() ? u"佚名"_s : name;
}

// An empty text is sent, an absent one is not.
QString known(const QString &part) { return part.isEmpty() || part == u"null" ? u""_s : part; }

NetEngine::CommentDraft draftOf(const QString &text, const Place &place, const CommentTarget &target)
{
    // Unknown parts of the place add nothing: state "北京", subLocality "null" and thoroughfare
    // "长安街" give "北京长安街".
    return {.newsId = target.newsId,
            .commentId = target.commentId,
            .content = text,
            .geographicInfo =
                known(known(place.state) + known(place.subLocality) + known(place.thoroughfare)),
            .location = known(place.state),
            .parentId = target.parentId,
            .toUserId = target.isReply() ? target.toUserId : UserControl::userId()};
}

// The platform may tell why it refused an answer, or refuse it without a word.
QString failureText(const CommentTarget &target, const CommentSender::Words &words, const QJsonValue &data)
{
    if (!target.isReply()) return u"发送评论失败"_s;
    if (!words.replyFailed.isEmpty()) return words.replyFailed;
    // When Error is empty so is the result, and displayHudError then shows nothing.
    return data.isObject() ? Values::text(data[u"Error"]) : u"回复评论失败"_s;
}

} // namespace

CommentSender &CommentSender::instance()
{
    static CommentSender sender;
    return sender;
}

void CommentSender::send(const QString &text, const std::optional<Place> &place, const CommentTarget &target,
                         const Words &words, QObject *owner, Sent sent)
{
    const QString meanwhile = target.isReply() ? words.replySending : words.sending;
    const QPointer<Hud> progress = meanwhile.isEmpty() ? nullptr : Toasts::showHUDText(meanwhile);
    // A KeptText can be neither copied nor moved, so copies of the callback share one Sending.
    const std::shared_ptr<Sending> sending(new Sending{target, words, owner, std::move(sent)});
    // This comes before the request, so that the text is already on the disk if the app ends
    // meanwhile.
    sending->kept.keep(KeptText::claim(target.key()), text);
    const auto callback = [progress, sending](const BSAPIResponse &response) {
        if (progress) progress->hide();
        answered(*sending, response);
    };
    NetEngine::sharedInstance()->v4newsSendCommentInfo(draftOf(text, place.value_or(Place()), target),
                                                       NetEngine::appId(), senderName(),
                                                       UserControl::userId(), this, callback);
    ProfileDoors::open().askForMissingProfile(); // so that the next text has a name
}

void CommentSender::answered(Sending &sending, const BSAPIResponse &response)
{
    const QJsonValue data = response.jsonResponse[u"Data"];
    if (response.retCode != BSAPIResponse::Success) {
        // Ends the hold but leaves the text on the disk, where the next take under its key finds
        // it.
        sending.kept.release();
        return Toasts::displayHudError(failureText(sending.target, sending.words, data));
    }
    sending.kept.drop();
    Toasts::displayHudError(sending.target.isReply() ? sending.words.replySent : sending.words.sent);
    const QJsonObject entry = data.toObject();
    // The owner may have been deleted during the request, so it is looked at now. An empty or
    // absent entry still counts as sent and arrives as nullopt.
    if (sending.owner) sending.sent(entry.isEmpty() ? std::nullopt : std::optional(Comment(entry)));
}

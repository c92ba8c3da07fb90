/*
 * Sends a comment or an answer and deals with the platform's response. send() builds the draft,
 * shows a message while it is under way, and passes the response to answered(), which either tells
 * the owner or puts the text into m_kept. A screen gets such a text back through take(), under the
 * same item and comment.
 */
#include "CommentSender.h"

#include "NetEngine.h"
#include "Toasts.h"
#include "UserControl.h"

#include <kit/Hud.h>
#include <kit/Values.h>

namespace {

QString senderName()
{
    if (!UserControl::hasCerUserLogin()) return QStringLiteral("匿名");
    const QString name = UserControl::currentUserMessage().value_or(UserMessage()).userName;
    return name.isEmpty() ? QStringLiteral("佚名") : name;
}

// An empty text is sent, an absent one is not.
QString part(const QString &text) { return text.isEmpty() || text == u"null" ? QStringLiteral("") : text; }

// Item 42 and comment 7 give "42/7"; a new comment on the item gives "42/".
QString key(const CommentTarget &target) { return target.newsId + u'/' + target.commentId; }

void say(const QString &text)
{
    if (!text.isEmpty()) Toasts::displayHudError(text);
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
    const Place here = place.value_or(Place());
    const QString province = part(here.state), me = UserControl::userId();
    // Empty parts of the place and the word "null" add nothing: "Ohio", "null" and "Main Street"
    // become "OhioMain Street".
    const NetEngine::CommentDraft draft{.newsId = target.newsId,
                                        .commentId = target.commentId,
                                        .content = text,
                                        .geographicInfo =
                                            province + part(here.subLocality) + part(here.thoroughfare),
                                        .location = province,
                                        .parentId = target.parentId,
                                        .toUserId = target.isReply() ? target.toUserId : me};
    const QString sending = target.isReply() ? QStringLiteral("回复评论中...") : words.sending;
    const QPointer<Hud> progress = sending.isEmpty() ? nullptr : Toasts::showHUDText(sending);
    // The owner may be gone when the response comes. Then the callback is skipped, but a text that
    // failed is still kept.
    const auto told = [owner = QPointer(owner), sent = std::move(sent)](const Comment &comment) {
        if (owner) sent(comment);
    };
    // The target, words and text are references; the lambda copies what they refer to, so the
    // response may come after send() has returned.
    NetEngine::sharedInstance()->v4newsSendCommentInfo(draft, NetEngine::appId(), senderName(), me, this,
                                                       [=, this](const BSAPIResponse &response) {
                                                           if (progress) progress->hide();
                                                           answered(response, target, words, text, told);
                                                       });
}

void CommentSender::answered(const BSAPIResponse &response, const CommentTarget &target, const Words &words,
                             const QString &text, const std::function<void(const Comment &)> &sent)
{
    const QJsonObject body = response.jsonResponse.toObject(), data = body[u"Data"].toObject();
    // An answer is judged by a flag in the body, a new comment by the return code.
    const bool taken = target.isReply() ? Values::flag(body[u"IsSuccess"]) : response.retCode == 0;
    if (taken) {
        say(target.isReply() ? QStringLiteral("回复评论成功") : words.sent);
        return sent(Comment(data));
    }
    keep(target, text);
    if (!target.isReply()) return say(QStringLiteral("发送评论失败"));
    say(body[u"Data"].isObject() ? Values::text(data[u"Error"]) : QStringLiteral("回复评论失败"));
}

void CommentSender::keep(const CommentTarget &target, const QString &text)
{
    // Comes before the lookup, which would make an entry.
    if (text.trimmed().isEmpty()) return;
    QString &kept = m_kept[key(target)];
    // After "a", keeping "b" gives two lines, "a" and "b"; keeping that whole text again changes
    // nothing.
    kept = kept.isEmpty() || kept == text ? text : kept + u'\n' + text;
}

QString CommentSender::take(const CommentTarget &target) { return m_kept.take(key(target)); }

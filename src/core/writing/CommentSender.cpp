#include "CommentSender.h"

#include <core/UserControl.h>
#include <core/service/NetEngine.h>
#include <core/widgets/Toasts.h>
#include <kit/Hud.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>

namespace {

QString senderName()
{
    if (!UserControl::hasCerUserLogin()) return QStringLiteral("匿名");
    const QString name = UserControl::currentUserMessage().value_or(UserMessage()).userName;
    return name.isEmpty() ? QStringLiteral("佚名") : name;
}

// An empty text is sent, an absent one is not.
QString known(const QString &part) { return part.isEmpty() || part == u"null" ? QStringLiteral("") : part; }

NetEngine::CommentDraft draftOf(const QString &text, const Place &place, const CommentTarget &target)
{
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
QString failureText(const CommentTarget &target, const QJsonValue &data)
{
    if (!target.isReply()) return QStringLiteral("发送评论失败");
    return data.isObject() ? Values::text(data[u"Error"]) : QStringLiteral("回复评论失败");
}

QString keyOf(const CommentTarget &target)
{
    return QStringLiteral("KeptComment%1/%2").arg(target.newsId, target.commentId);
}

QStringList keptFor(const CommentTarget &target)
{
    return UserDefaults::standard().value(keyOf(target)).toStringList();
}

// Written at once: the app may be about to end.
void store(const CommentTarget &target, const QStringList &texts)
{
    if (texts == keptFor(target)) return;
    UserDefaults &defaults = UserDefaults::standard();
    texts.isEmpty() ? defaults.remove(keyOf(target)) : defaults.set(keyOf(target), texts);
    if (!defaults.synchronize()) qWarning("an unsent comment could not be written down");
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
    const Words told =
        target.isReply() ? Words{QStringLiteral("回复评论中..."), QStringLiteral("回复评论成功")} : words;
    const QPointer<Hud> progress = told.sending.isEmpty() ? nullptr : Toasts::showHUDText(told.sending);
    const auto sending =
        std::make_shared<const Sending>(Sending{text, target, told.sent, owner, std::move(sent)});
    keep(target, text);
    m_underWay.append(sending);
    const auto callback = [this, progress, sending](const BSAPIResponse &response) {
        if (progress) progress->hide();
        m_underWay.removeIf([&](const auto &other) { return other.expired() || other.lock() == sending; });
        answered(*sending, response);
    };
    NetEngine::sharedInstance()->v4newsSendCommentInfo(draftOf(text, place.value_or(Place()), target),
                                                       NetEngine::appId(), senderName(),
                                                       UserControl::userId(), this, callback);
}

void CommentSender::answered(const Sending &sending, const BSAPIResponse &response)
{
    const QJsonValue data = response.jsonResponse[u"Data"];
    if (response.retCode != BSAPIResponse::Success) {
        keep(sending.target, sending.text); // the same words may have arrived meanwhile, and been dropped
        return Toasts::displayHudError(failureText(sending.target, data));
    }
    QStringList kept = keptFor(sending.target);
    kept.removeAll(sending.text);
    store(sending.target, kept);
    Toasts::displayHudError(sending.success);
    if (sending.owner) sending.sent(Comment(data.toObject()));
}

void CommentSender::keep(const CommentTarget &target, const QString &text)
{
    const QStringList kept = keptFor(target);
    if (!text.trimmed().isEmpty() && !kept.contains(text)) store(target, kept + QStringList(text));
}

QString CommentSender::take(const CommentTarget &target)
{
    QStringList taken, underWay;
    for (const QString &text : keptFor(target))
        (instance().isUnderWay(target, text) ? underWay : taken).append(text);
    store(target, underWay);
    return taken.join(u'\n');
}

bool CommentSender::isUnderWay(const CommentTarget &target, const QString &text) const
{
    return std::ranges::any_of(m_underWay, [&](const auto &request) {
        const auto sending = request.lock();
        return sending && sending->text == text && keyOf(sending->target) == keyOf(target);
    });
}

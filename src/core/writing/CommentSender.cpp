#include "CommentSender.h"

#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/Toasts.h>
#include <kit/Log.h>
#include <kit/dialogs/Hud.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

namespace {

QString senderName()
{
    if (!UserControl::hasCerUserLogin()) return u"匿名"_s;
    const QString name = UserControl::currentUserMessage().value_or(UserMessage()).userName;
    return name.isEmpty() ? u"佚名"_s : name;
}

// An empty text is sent, an absent one is not.
QString known(const QString &part) { return part.isEmpty() || part == u"null" ? u""_s : part; }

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
    if (!target.isReply()) return u"发送评论失败"_s;
    return data.isObject() ? Values::text(data[u"Error"]) : u"回复评论失败"_s;
}

QString keyOf(const CommentTarget &target)
{
    return u"KeptComment%1/%2"_s.arg(target.newsId, target.commentId);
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
    if (!defaults.synchronize()) qCWarning(moduleLog, "an unsent comment could not be written down");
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
    const Words told = target.isReply() ? Words{u"回复评论中..."_s, u"回复评论成功"_s} : words;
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

#pragma once

#include "KeptText.h"

#include <QObject>
#include <QPointer>
#include <core/records/Comment.h>
#include <functional>
#include <kit/device/Location.h>
#include <optional>

struct BSAPIResponse;

// What a text answers. Without a comment it is a new comment on the item.
struct CommentTarget
{
    // An answer stands below the comment at the top of its thread, and is meant for whoever wrote the entry.
    static CommentTarget reply(const QString &newsId, const Comment &entry, const QString &topCommentId)
    {
        return {newsId, entry.commentId, topCommentId, entry.userId};
    }
    bool isReply() const { return !commentId.isNull(); }
    // Under which its texts are kept, for whoever writes them (KeptText::claim).
    QString key() const { return newsId + u'/' + commentId; }

    QString newsId;
    QString commentId = {}, parentId = {}, toUserId = {}; // null for a new comment
};

// Sends comments and answers from every screen that has them. A text is kept with its target until
// the platform has taken it, also beyond the end of the app.
class CommentSender : public QObject
{
    Q_OBJECT
public:
    // What the owner tells about a new comment, and about an answer; nothing when empty.
    struct Words
    {
        QString sending = {}, sent = {};
        QString replySending = u"回复评论中..."_s, replySent = u"回复评论成功"_s;
        QString replyFailed = {}; // none: the platform's reason
    };
    using Sent = std::function<void(const std::optional<Comment> &)>;

    static CommentSender &instance();

    // The owner is told when the platform has taken the text, with the entry that it made of it, if it names
    // one.
    void send(const QString &text, const std::optional<Place> &place, const CommentTarget &target,
              const Words &words, QObject *owner, Sent sent);

private:
    // One text on its way; it keeps its own target.
    struct Sending
    {
        CommentTarget target;
        Words words;
        QPointer<QObject> owner;
        Sent sent;
        KeptText kept = {};
    };

    CommentSender() = default;
    static void answered(Sending &sending, const BSAPIResponse &response);
};

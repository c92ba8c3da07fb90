#pragma once

#include "Comment.h"

#include <QHash>
#include <QObject>
#include <QPointer>
#include <functional>
#include <kit/Location.h>
#include <optional>

struct BSAPIResponse;
class Hud;

// What a text answers. Without a comment it is a new comment on the item.
struct CommentTarget
{
    // An answer stands below the comment at the top of its thread, and is meant for whoever wrote the entry.
    static CommentTarget reply(const QString &newsId, const Comment &entry, const QString &topCommentId)
    {
        return {newsId, entry.commentId, topCommentId, entry.userId};
    }
    bool isReply() const { return !commentId.isNull(); }

    QString newsId;
    QString commentId = {}, parentId = {}, toUserId = {}; // null for a new comment
};

// Sends comments and answers from every screen that has them. A text that could not be sent is kept with its
// target, and so is one that was left behind.
class CommentSender : public QObject
{
    Q_OBJECT
public:
    // What the owner tells about a new comment; nothing when empty.
    struct Words
    {
        QString sending, sent;
    };
    using Sent = std::function<void(const Comment &)>;

    static CommentSender &instance();

    // The owner is told when the platform has taken the text, with the entry that it made of it.
    void send(const QString &text, const std::optional<Place> &place, const CommentTarget &target,
              const Words &words, QObject *owner, Sent sent);

    void keep(const CommentTarget &target, const QString &text);
    // What was kept for this target; from now on it is the caller's.
    QString take(const CommentTarget &target);

private:
    CommentSender() = default;
    void answered(const BSAPIResponse &response, const CommentTarget &target, const Words &words,
                  const QString &text, const std::function<void(const Comment &)> &sent);

    QHash<QString, QString> m_kept;
};

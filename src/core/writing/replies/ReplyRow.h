#pragma once

#include <core/records/Comment.h>
#include <core/writing/text/RichText.h>

// A reply as it stands below its comment, and how high that is. NewSubCommentView shows it.
struct ReplyRow
{
    Q_GADGET
    QML_VALUE_TYPE(replyRow)
    Q_PROPERTY(QString commentId MEMBER commentId)
    Q_PROPERTY(RichText text MEMBER text)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(QString number MEMBER number)
    Q_PROPERTY(double height MEMBER height)
public:
    // In all comments and the reader's own; the position counts from 1.
    static ReplyRow numbered(const Comment &reply, int position);
    // The comment that the replies answer, set like them but without a number: among the reader's own.
    static ReplyRow opening(const Comment &comment, double width);
    // It has no number there, and stands closer to the next.
    static ReplyRow underArticle(const Comment &reply);
    bool operator==(const ReplyRow &) const = default;

    QString commentId;
    RichText text;
    QString time;
    QString number = {};
    double height = 0;
};

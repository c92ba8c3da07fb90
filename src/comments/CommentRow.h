#pragma once

#include <core/Comment.h>
#include <core/RichText.h>

// A reply as it stands below its comment.
struct ReplyRow
{
    Q_GADGET
    QML_VALUE_TYPE(replyRow)
    Q_PROPERTY(RichText text MEMBER text)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(double height MEMBER height)
public:
    bool operator==(const ReplyRow &) const = default;

    RichText text;
    QString time;
    double height = 0;
};

// A comment with the replies that are shown below it, ready to be seen, and how high everything is.
struct CommentRow
{
    Q_GADGET
    QML_VALUE_TYPE(commentRow)
    Q_PROPERTY(QString photo MEMBER photo)
    Q_PROPERTY(RichText text MEMBER text)
    Q_PROPERTY(QString place MEMBER place)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(double repliesTop MEMBER repliesTop)
    Q_PROPERTY(QList<ReplyRow> replies MEMBER replies)
    Q_PROPERTY(double height MEMBER height)
    Q_PROPERTY(bool folds MEMBER folds)
    Q_PROPERTY(bool unfolded MEMBER unfolded)
public:
    static constexpr int seenWhenFolded = 3;

    // Below an article the rows stand a little closer than on the screen with all comments.
    enum class Where { UnderArticle, AllComments };
    CommentRow() = default;
    CommentRow(const Comment &comment, Where where);
    bool operator==(const CommentRow &) const = default;

    QString photo;
    RichText text;
    QString place;
    QString time;
    double repliesTop = 0;
    QList<ReplyRow> replies;
    double height = 0;
    bool folds = false; // there are more replies than a folded comment shows
    bool unfolded = false;
};

QList<CommentRow> commentRows(const QList<Comment> &comments, CommentRow::Where where);

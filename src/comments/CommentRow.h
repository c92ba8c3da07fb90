#pragma once

#include <QVariantList>
#include <core/records/Comment.h>
#include <core/writing/replies/ReplyRow.h>

// Below an article the rows stand a little otherwise than on the screen with all comments.
enum class CommentSetting { UnderArticle, AllComments };

// A comment with the replies that are shown below it, ready to be seen, and how high everything is.
struct CommentRow
{
    Q_GADGET
    QML_VALUE_TYPE(commentRow)
    Q_PROPERTY(QString commentId MEMBER commentId)
    Q_PROPERTY(QString photo MEMBER photo)
    Q_PROPERTY(RichText text MEMBER text)
    Q_PROPERTY(QString place MEMBER place)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(double timeTop MEMBER timeTop)
    Q_PROPERTY(double repliesTop MEMBER repliesTop)
    Q_PROPERTY(QVariantList replies READ replyValues)
    Q_PROPERTY(double height MEMBER height)
    Q_PROPERTY(bool folds MEMBER folds)
    Q_PROPERTY(bool unfolded MEMBER unfolded)
public:
    static constexpr int seenWhenFolded = 3;

    CommentRow() = default;
    CommentRow(const Comment &comment, CommentSetting setting);
    bool operator==(const CommentRow &) const = default;
    QVariantList replyValues() const;

    QString commentId;
    QString photo;
    RichText text;
    QString place;
    QString time;
    double timeTop = 0;
    double repliesTop = 0;
    QList<ReplyRow> replies;
    double height = 0;
    bool folds = false; // there are more replies than a folded comment shows
    bool unfolded = false;
};

QList<CommentRow> commentRows(const QList<Comment> &comments, CommentSetting setting);
// None when the list does not hold that entry (any more).
Comment *commentIn(QList<Comment> &comments, const QString &commentId);

#pragma once

#include <QJsonObject>
#include <QVariantList>
#include <core/writing/replies/ReplyRow.h>

// A comment or a reply at its place in an article's row.
struct MyCommentEntry
{
    Q_GADGET
    QML_VALUE_TYPE(myCommentEntry)
    Q_PROPERTY(ReplyRow words MEMBER words)
    Q_PROPERTY(double top MEMBER top)
public:
    // Marks a comment, as against a reply, in what is posted to have it answered.
    static constexpr QLatin1StringView mainCommentKey{"commentM"};
    static QString mainCommentMark() { return u"主评论"_s; }

    bool operator==(const MyCommentEntry &) const = default;
    // Asks whoever is on display to let the reader answer it.
    Q_INVOKABLE void respond() const;

    ReplyRow words;
    double top = 0;
    QJsonObject told; // as the platform told it, a comment with its mark
};

// An article with the reader's comments on it and their replies: what is shown of them, where, and how high
// the whole is. Collapsed it shows three entries at most, and comments go before replies.
struct MyCommentRow
{
    Q_GADGET
    QML_VALUE_TYPE(myCommentRow)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QVariantList comments READ commentValues)
    Q_PROPERTY(QVariantList replies READ replyValues)
    Q_PROPERTY(double height MEMBER height)
    Q_PROPERTY(bool folds MEMBER folds)
    Q_PROPERTY(bool expanded MEMBER expanded)
public:
    static MyCommentRow of(const QJsonObject &article, bool expanded);
    bool operator==(const MyCommentRow &) const = default;
    QVariantList commentValues() const;
    QVariantList replyValues() const;

    QJsonObject article; // as the platform told it
    QString newsId = {};
    QString title = {};
    QList<MyCommentEntry> comments = {}, replies = {};
    double height = 0;
    bool folds = false; // it ends with the control that expands or collapses it
    bool expanded = false;
};

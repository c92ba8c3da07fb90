#pragma once

#include "CommentRow.h"

#include <core/doors/ReadingDoors.h>
#include <core/writing/CommentComposer.h>
#include <kit/screens/RecordList.h>

// The newest comments under an article, with their replies. What the reader writes in the article's bar
// stands there as soon as the platform has taken it.
class ArticleCommentsController : public ArticleComments
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QAbstractItemModel *comments READ comments CONSTANT)
public:
    // The bar is the article's, and lives as long as the comments.
    ArticleCommentsController(const News &news, InputBoxView *bar);

    qreal contentHeight() const override { return m_height; }
    void addComment() override;
    void sendMessage(const QString &text) override;
    Q_INVOKABLE void hiddenKeyBoard() override;
    void readAllComment() override;

    RecordList<CommentRow> *comments() { return &m_rows; }
    // Or unfolds it.
    Q_INVOKABLE void fold(const QString &commentId);
    // Opens the bar for an answer to a comment, or to one of its replies.
    Q_INVOKABLE void huiFuCLick(const QString &commentId);
    Q_INVOKABLE void replyBtnClicked(const QString &commentId, const QString &replyId);

private:
    void querynewsCmtCallback(const BSAPIResponse &response);
    void sendCmtCallback(Comment comment);
    void subCommentsendCmtCallback(Comment reply, const CommentTarget &target);
    void answer(const Comment &entry, const Comment &thread);
    void setCount(int count);
    void showComments();

    News m_news;
    InputBoxView *m_bar;
    CommentComposer m_composer;
    QList<Comment> m_comments;
    RecordList<CommentRow> m_rows;
    double m_height = 0;
    int m_commentCount = 0;
    bool m_hasAsked = false;
};

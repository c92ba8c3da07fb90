#pragma once

#include "CommentRow.h"

#include <core/CommentSender.h>
#include <core/Doors.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// The newest comments under an article, with their replies. What the reader writes in the article's bar
// stands there as soon as the platform has taken it.
class ArticleCommentsController : public ArticleComments
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(QAbstractItemModel *comments READ comments CONSTANT)
public:
    ArticleCommentsController();
    ~ArticleCommentsController() override;

    qreal contentHeight() const override { return m_height; }
    int commentCount() const override { return m_commentCount; }
    void addComment(const News &news, InputBoxView *bar) override;
    void sendMessage(const QString &text) override;
    Q_INVOKABLE void hiddenKeyBoard() override;
    void readAllComment() override;

    QAbstractItemModel *comments() { return &m_rows; }
    Q_INVOKABLE void fold(int row);
    // Opens the bar for an answer to a comment, or to one of its replies.
    Q_INVOKABLE void huiFuCLick(int row);
    Q_INVOKABLE void replyBtnClicked(int row, int reply);

private:
    void querynewsCmtCallback(const BSAPIResponse &response);
    void sendCmtCallback(Comment comment);
    void subCommentsendCmtCallback(Comment reply, const CommentTarget &target);
    Comment *find(const QString &commentId);
    void answer(const CommentTarget &target);
    void restoreText();
    void setCount(int count);
    void refresh();

    News m_news;
    QPointer<InputBoxView> m_bar;
    QList<Comment> m_comments;
    RecordList<CommentRow> m_rows;
    CommentTarget m_target;
    QString m_written; // what stands in the bar
    double m_height = 0;
    int m_commentCount = 0;
};

#pragma once

#include "CommentRow.h"

#include <core/BaseTableViewController.h>
#include <core/CommentSender.h>
#include <core/CustomNav.h>
#include <core/InputBoxView.h>
#include <core/News.h>
#include <kit/RecordList.h>

struct BSAPIResponse;

// All comments on an article or a photo set, page by page, with their replies; the reader writes and answers
// here.
class CheckAllCommentViewController : public BaseTableViewController, public InputTextDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *comments READ comments CONSTANT)
public:
    explicit CheckAllCommentViewController(const News &news);
    ~CheckAllCommentViewController() override;

    CustomNav *nav() const { return m_nav; }
    QAbstractItemModel *comments() { return &m_rows; }

    Q_INVOKABLE void readMoreSubComments(int row);
    Q_INVOKABLE void replyBtnPressed(int row);
    // Tells everybody who answers replies, this screen among them.
    Q_INVOKABLE void respondToReply(int row, int reply);
    Q_INVOKABLE void fradeKeyBoardView();
    Q_INVOKABLE void swipePress();

    void sendMessageWithString(const QString &text) override;
    void resetCustomKeyBoardStyle() override;

Q_SIGNALS:
    void topWanted(int row);

protected:
    void viewDidLoad() override;
    void viewWillDisappear() override { fradeKeyBoardView(); }
    void getNewData() override { queryFirstPage(0, 20); }
    void loadMoreData() override;

private:
    void queryFirstPage(int commentCount, int replyCount);
    void querynewsCmtCallback(const BSAPIResponse &response);
    void queryGetMorenewsCmtCallback(const BSAPIResponse &response);
    void showComments();
    void respondToDataForComment(const Comment &entry);
    void write(const CommentTarget &target);
    void makeBar();

    News m_news;
    CustomNav *m_nav;
    QList<Comment> m_comments;
    RecordList<CommentRow> m_rows;
    QPointer<InputBoxView> m_textView;
    CommentTarget m_target;
};

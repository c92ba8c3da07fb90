#pragma once

#include "CommentRow.h"

#include <core/lists/BaseTableViewController.h>
#include <core/records/News.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/writing/CommentComposer.h>
#include <kit/screens/RecordList.h>

// All comments on an article or a photo set, page by page, with their replies; the reader writes and answers
// here. After every first page it posts "PosterTwo" with the comments, their count and the item's id.
class CheckAllCommentViewController : public BaseTableViewController, public InputTextDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *comments READ comments CONSTANT)
    Q_PROPERTY(InputBoxView *textView READ textView NOTIFY textViewChanged)
public:
    explicit CheckAllCommentViewController(const News &news);

    CustomNav *nav() const { return m_nav; }
    RecordList<CommentRow> *comments() { return &m_rows; }
    // The bar: made when the reader begins to write, gone after each send.
    InputBoxView *textView() const { return m_textView; }

    // Shows all replies, or folds them again.
    Q_INVOKABLE void readMoreSubComments(const QString &commentId);
    Q_INVOKABLE void replyBtnPressed(const QString &commentId);
    // Tells everybody who answers replies, this screen among them.
    Q_INVOKABLE void respondToReply(const QString &commentId, const QString &replyId);
    Q_INVOKABLE void fradeKeyBoardView();
    // The way back, also that of the bar's arrow.
    Q_INVOKABLE void swipePress();

    void sendMessageWithString(const QString &text) override;
    void resetCustomKeyBoardStyle() override;

Q_SIGNALS:
    void textViewChanged();
    // The list is to scroll until this row stands at its top.
    void topWanted(int row);

protected:
    void viewDidLoad() override;
    void getNewData() override;
    void loadMoreData() override;

private:
    struct PageSize
    {
        int comments, replies;
    };
    using Answer = void (CheckAllCommentViewController::*)(const BSAPIResponse &);

    void query(const QString &olderThan, PageSize size, Answer answer);
    void querynewsCmtCallback(const BSAPIResponse &response);
    void queryGetMorenewsCmtCallback(const BSAPIResponse &response);
    void respondToDataForComment(const Comment &entry);
    void write(const CommentTarget &target);
    void makeBar();
    void dressBarButtons();

    News m_news;
    CustomNav *m_nav;
    QList<Comment> m_comments;
    RecordList<CommentRow> m_rows;
    QPointer<InputBoxView> m_textView;
    CommentComposer m_composer;
    bool m_showsOwnComment = false; // the next first page begins with it
};

#pragma once

#include "PostLinks.h"

#include <QPointer>
#include <square/cells/PostCells.h>

class HDEmoticonsKeyboard;
struct PostOutcome;

// All that a reader does with the posts of one screen: praise, comment, delete, copy, and the ways to other
// screens. It belongs to the screen, which makes one and gives it out as a constant property:
//
//     HDShareTableView { actions: view.controller.actions; delegate: PostView { cells: … } }
//     CopyLabel { actions: view.controller.actions }
//
// It changes no list. The feed follows the store; a screen with posts of its own follows
// `PostService::changed`.
class PostActions : public QObject, public PostLinks
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(PostCells *cells READ cells CONSTANT)
    Q_PROPERTY(bool copyLabelShown READ isCopyLabelShown NOTIFY copyLabelChanged)
public:
    // The post as the screen has it now. When it is gone, what was meant for it is not done.
    using PostWithId = std::function<std::optional<HDNoticeMain>(const QString &postId)>;

    PostActions(ViewController *screen, PostManner manner, PostWithId postWithId);

    PostCells *cells() { return &m_cells; }
    // Of a bar that lies on the foot of the screen: messages and the keyboard stay above it.
    void setBarHeight(double height) { m_barHeight = height; }
    // White words on black that fade away.
    void showMessage(const QString &text) const;

    void userPraise(const HDNoticePraise &praise, const HDNoticeMain &post,
                    const PraiseButton &button) override;
    void deleteTableViewCellWithRow(const HDNoticeMain &shown) override;

    // Words for this post that have not arrived stand in the field again.
    void popKeyBoard(const HDNoticeMain &post) override;
    // Sends the text as a comment on the post that is being answered.
    void clickSendButton(const QString &text);
    Q_INVOKABLE void closeKeyboard();

    void copyViewIsShow(const HDNoticeMain &post) override;
    bool isCopyLabelShown() const { return !m_copiedPostId.isNull(); }
    // The copy label's tap: copies the post's whole text, or that of its link.
    Q_INVOKABLE void clickOK();

    // The list is scrolled, or touched beside its posts: pop-up and copy label go.
    Q_INVOKABLE void changePopView();

Q_SIGNALS:
    void copyLabelChanged();

private:
    bool passesLoginGate();
    void hideCopyLabel();
    // Tells the reader of a refusal, and while the screen is there of all else.
    std::function<void(const PostOutcome &)> telling(const QString &done, const QString &unanswered,
                                                     const QString &beforeRefusal = {});

    PostWithId m_postWithId;
    PostCells m_cells;
    double m_barHeight = 0;
    QString m_answeredPostId;
    QPointer<HDEmoticonsKeyboard> m_keyboard;
    QString m_copiedPostId; // while the copy label is shown
};

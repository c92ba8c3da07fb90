#pragma once

#include "HDMicroShareTableViewCelldelegate.h"
#include "PostRow.h"
#include "layout/PostPiece.h"

#include <QSet>
#include <core/writing/text/RichLink.h>

// What the cells of one list share: whom they report to, and the post whose pop-up is open. A screen has one
// as a member, gives it out as a constant property and shows its rows with
//
//     delegate: PostView { cells: view.controller.cells }
//
// The cells draw their own separators, ask before a deletion, hand mail addresses to the system, and are laid
// out anew when the reader changes.
class PostCells : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(bool canPraise READ canPraise NOTIFY popUpChanged)
    // The button of the pop-up whose sign is growing.
    Q_PROPERTY(Choice choice READ choice NOTIFY popUpChanged)
public:
    enum Choice { NoChoice, Praise, Comment };
    Q_ENUM(Choice)

    // The delegates outlive it.
    explicit PostCells(HDMicroShareTableViewCelldelegate *delegate,
                       HDAdvHotTableViewCellDelegate *hotDelegate = nullptr, QObject *parent = nullptr);

    // For a list that scrolls, or is touched beside its posts. A finger on a post closes it unasked.
    Q_INVOKABLE void closePopUp();
    // The rows in sight, with the reader and the time as they are now.
    void layOutAnew();

    bool isOpen(const PostRow &row) const { return m_open && m_open->postId() == row.postId(); }
    // Empty while none is open.
    QString openPostId() const { return m_open ? m_open->postId() : QString(); }
    bool canPraise() const { return !m_disabledPraise.contains(openPostId()); }
    Choice choice() const { return m_choice; }
    void setPraiseEnabled(const QString &postId, bool enabled);

    // What the cells call.
    void rowWasBuilt(const PostRow &row);
    void tap(const PostRow &row, const PostPiece &piece);
    void follow(const PostRow &row, const PostPiece &piece, const RichLink &link);
    void askToCopy(const PostRow &row);
    void togglePopUp(const PostRow &row);
    void touch();
    // The pop-up's "赞" and "评论".
    Q_INVOKABLE void clickLeftbtn();
    Q_INVOKABLE void clickRightbtn();
    Q_INVOKABLE void finishChoice();

Q_SIGNALS:
    // A finger has come down on a post, anywhere but on its pop-up: the moment to put away a copy label.
    void touched();
    void popUpChanged();
    void outdated();

private:
    bool choose(Choice choice);
    void openLink(const HDNoticeMain &post);
    void askToDelete(const HDNoticeMain &post);

    HDMicroShareTableViewCelldelegate *m_delegate;
    HDAdvHotTableViewCellDelegate *m_hotDelegate;
    std::optional<PostRow> m_open;
    Choice m_choice = NoChoice;
    QSet<QString> m_disabledPraise;
};

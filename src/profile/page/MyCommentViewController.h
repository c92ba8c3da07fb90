#pragma once

#include "MyCollectionViewController.h"
#include "MyCommentList.h"
#include "PersonalCache.h"
#include "PersonalHeader.h"

#include <core/doors/ProfileDoors.h>
#include <core/widgets/bar/CustomNav.h>
#include <core/writing/CommentComposer.h>
#include <memory>

// The personal page: who the reader is, and below that either what they wrote or what they collected. Replies
// are answered here. When its user leaves, everything of theirs goes, wherever the page lies.
class MyCommentViewController : public ViewController, public OwnCommentsScreen, public InputTextDelegate
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
public:
    explicit MyCommentViewController(Origin fromWhere = Origin::Pushed);
    ~MyCommentViewController() override;

    CustomNav *nav() const { return m_nav; }
    PersonalHeader *header() { return &m_header; }
    // None before the page is loaded; the other two come when they are first needed.
    MyCommentList *comments() const { return m_comments.get(); }
    MyCollectionViewController *favourites() const { return m_favourites.get(); }
    InputBoxView *inputBox() const { return m_inputBox.get(); }

    // Shows the stored profile in the header and, with a network, asks for comments and counts again.
    void personalInformationModule();
    void sendQueryFavoriteCount();

    void sendMessageWithString(const QString &text) override;
    void resetCustomKeyBoardStyle() override;

protected:
    void viewDidLoad() override;

private:
    void showCacheDataFromMyComment();
    void dropUser();
    void changeUser();
    void resultWithCallback(const BSAPIResponse &response);

    void tapComment();
    void tapCollect();
    void tapEditor();
    // Where the profile would be, a guest finds the login.
    void tapLanded();
    // The reader's own page in the square.
    void toHomePage();
    ViewController *profileScreen();
    // The button "注销" leads to "my account", where the reader can log out.
    void Cancellation();
    void goBack();

    // Answering: MyCommentAnswers.cpp.
    void handleRespondToDataForComment(const QJsonObject &entry);
    void makeInputBox();
    void showInputBoxView(bool shown);
    void dropInputBox();

    Origin m_fromWhere;
    CustomNav *m_nav;
    PersonalCache m_cache;
    PersonalHeader m_header;
    std::unique_ptr<MyCommentList> m_comments;
    std::unique_ptr<MyCollectionViewController> m_favourites;
    std::unique_ptr<InputBoxView> m_inputBox;
    std::unique_ptr<CommentComposer> m_composer;
};

#pragma once

#include "Doors.h"

// 我的 in the main menu: the reader's own page, settings and the like.
class MorePage : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    // Shows the user anew; the flag says whether that user may publish.
    virtual void CombinedData(int flag) = 0;
    virtual void showAlertPoint() = 0;
};

// Marks the screen with the reader's own comments and favourites, which the app closes at a logout.
class OwnCommentsScreen
{
public:
    virtual ~OwnCommentsScreen() = default;
};

// From where the page for contributions was opened, and so how it closes.
enum class ContributionLevel {
    FromBar =
        0, // the window's root, below the main menu; it asks for the login itself and closes by backToHome
    FromList = 1,   // the window's root, without the menu; closes by restoreMainMenu
    FromColumn = 2, // lies over the window and is removed
};

// The reader's own corner, and what leads to the publisher.
struct ProfileDoors : DoorsOf<ProfileDoors>
{
    // The page 我的 itself.
    Door<MorePage *()> morePage;
    // The reader's own comments and favourites.
    Door<ViewController *(Origin)> myComments;
    // Asks once more for the reader's profile, if the latest question brought none.
    Door<void()> askForMissingProfile;
    // Where the reader changes name, picture and the like.
    Door<ViewController *()> userProfile;
    // About the app, with the ways to feedback and to the publisher's card.
    Door<ViewController *()> about;
    // The publisher's own web page.
    Door<ViewController *()> publisherPage;
    // The page on which a reader writes a contribution; only a column names a column id.
    Door<ViewController *(ContributionLevel, const QString &title, const QString &columnId)> contribute;
};

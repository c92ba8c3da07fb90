#pragma once

#include "Doors.h"

// The page behind the menu item "more": the reader's own page, settings and the like.
class MorePage : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    // Builds the rows anew.
    virtual void CombinedData(int flag) = 0;
    virtual void showAlertPoint() = 0;
};

// Marks the screen with the reader's own comments and favourites, which the app closes at a logout.
class OwnCommentsScreen
{
public:
    virtual ~OwnCommentsScreen() = default;
};

// The reader's own corner, and what leads to the publisher.
struct ProfileDoors : DoorsOf<ProfileDoors>
{
    std::function<MorePage *()> morePage;
    std::function<ViewController *(Origin)> myComments;
    std::function<ViewController *()> contribute;
};

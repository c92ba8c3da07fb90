/*
 * Holds what all screens of the square share and opens its screens for a host. Feeds for the menu
 * are made anew at each call, whereas the principal feed and the profile screen are kept in
 * guarded pointers that turn null when a screen is destroyed. Both are replaced through keep,
 * which settles who deletes them.
 */
#include "HDSquare.h"

#include "SquareRouter.h"
#include <square/data/HDUserDefault.h>

#include <core/doors/ProfileDoors.h>
#include <core/state/UserControl.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/screens/NavigationController.h>
#include <square/feed/HDMicroshareViewController.h>

// It is never destroyed: the screens that it keeps must not outlive the application object in a destructor.
HDSquare &HDSquare::sharedHDSquare()
{
    static auto *facade = new HDSquare;
    return *facade;
}

ViewController *HDSquare::feedForMenu(const QString &title, MenuLevel level)
{
    // This changes the shared colour, so it also holds for bars that ask for it later, not just
    // for this feed.
    setNavColor(UserControl::themeColor());
    auto *feed = new HDMicroshareViewController;
    feed->setLevel(int(level), title);
    feed->setHeight(MenuPlace::roomForMenu(level));
    feed->setback(level == MenuLevel::List);
    return feed;
}

HDMicroshareViewController *HDSquare::principalController()
{
    // Also true after the kept feed has been destroyed elsewhere, in which case a new one takes
    // its place.
    if (!m_principalController) setPrincipalController(new HDMicroshareViewController);
    // The cast holds because only setPrincipalController fills this pointer, and it accepts no
    // other type.
    return static_cast<HDMicroshareViewController *>(m_principalController.get());
}

void HDSquare::setPrincipalController(HDMicroshareViewController *feed) { keep(m_principalController, feed); }

void HDSquare::pushMicroshareOnParentController(NavigationController *parent)
{
    parent->push(principalController());
}

// In a navigation of its own, onto which it opens its posts.
void HDSquare::presentMicroshareOnParentController(ViewController *parent)
{
    parent->addChild(new NavigationController(principalController()), ScreenList::Slide::Fade);
}

ViewController *HDSquare::ownerViewController() const
{
    if (m_ownerViewController) return m_ownerViewController;
    return ProfileDoors::open().userProfile();
}

void HDSquare::setOwonInfoViewController(ViewController *screen) { keep(m_ownerViewController, screen); }

ViewController *HDSquare::getOwnInfoViewController() const
{
    return SquareRouter::userPage({HDUserDefault::userId(), HDUserDefault::user()});
}

void HDSquare::pushPrivatePageOnParentController(NavigationController *parent,
                                                 ViewController *setUpController, const QString &userId) const
{
    parent->push(SquareRouter::userPage({.userId = userId, .setUpController = setUpController}));
}

void HDSquare::pushTopicPickerController(NavigationController *parent) const
{
    parent->push(SquareRouter::topicPicker([](const QString &) {}));
}

void HDSquare::keep(QPointer<ViewController> &place, ViewController *screen)
{
    // The former screen is deleted only while this facade is its parent; one that belongs to
    // another parent is left alone, and so is the same screen set twice. deleteLater lets a
    // handler of that screen that is still running finish.
    if (place && place != screen && place->parent() == this) {
        place->leaveCarrier();
        place->deleteLater();
    }
    place = screen;
    // A screen without a parent is adopted, so that somebody owns it; null just empties the place.
    if (screen && !screen->parent()) screen->setParent(this);
}

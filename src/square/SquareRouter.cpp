/*
 * Makes the square's screens and opens them, so that callers need not know their classes. The
 * makers return a new screen without a parent set here, which the caller has to push or otherwise
 * give an owner. push, showLogin and showLandingPage act at once, from the screen that they are
 * given.
 */
#include "SquareRouter.h"

#include "HDSquare.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/NavigationController.h>
#include <session/LoginAndRegister.h>
#include <square/pages/SquareBrowser.h>
#include <square/posts/HDParticularsViewController.h>
#include <square/posts/HDSquareDetailController.h>
#include <square/publish/HDPublishViewController.h>
#include <square/publish/HDTopicPickerViewController.h>
#include <square/viewer/HDMicroPhotoViewController.h>

namespace SquareRouter {

ViewController *userPage(const UserVisit &visit) { return new HDParticularsViewController(visit); }

ViewController *detailPage(const QString &noticeId) { return new HDSquareDetailController(noticeId); }

ViewController *photoViewer(const HDNoticeMain &notice, int photoIndex)
{
    return new HDMicroPhotoViewController(notice, photoIndex);
}

ViewController *publishScreen(std::function<void()> publishMessageComplete)
{
    auto *screen = new HDPublishViewController;
    // Calling an empty std::function throws, so the handler is set only when there is one. It
    // drops both arguments, the success flag's place included.
    if (publishMessageComplete)
        screen->setPublishMessageComplete([=](bool, const HDNoticeMain &) { publishMessageComplete(); });
    return screen;
}

ViewController *topicPicker(std::function<void(const QString &)> topicPickerSelected)
{
    auto *picker = new HDTopicPickerViewController;
    picker->setTopicPickerSelected(std::move(topicPickerSelected));
    return picker;
}

ViewController *browser(const QString &address, const QString &titleName)
{
    return new HDSquareBrowserViewController(address, titleName);
}

void push(ViewController *from, ViewController *screen)
{
    // Takes charge of the screen: when from is no longer on top, a screen without a parent is
    // deleted, so callers must not use it afterwards. One with a parent, such as a feed kept by
    // HDSquare, survives.
    if (from->isOnTop())
        from->navigationController()->push(screen);
    else if (!screen->parent())
        delete screen;
}

void showLogin(ViewController *from)
{
    constexpr int red = 1;
    // The style is set before the login opens, so that it is in place when the screen is built.
    session()->customFaceStyle(red);
    AccountDoors::open().login(from->navigationController());
}

void showLandingPage(ViewController *from, const QString &address, const QString &title)
{
    // An address that is not a web address ends here, before the presenter is touched.
    if (!WebAddress::isWeb(address)) return;
    AdvertisingDoors::open().advertisementPresenter(from);
    AdvertisingDoors::open().landingPage(address, title, HDSquare::sharedHDSquare().getNavColor());
}

} // namespace SquareRouter

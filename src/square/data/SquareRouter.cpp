/*
 * Puts the square's screens before the reader. push takes a screen, such as one made by a builder
 * here, and shows it over the one it is called from. The login and the landing page go through the
 * account and advertising doors instead, and need only the screen they start from.
 */
#include "SquareRouter.h"

#include "HDCommonCore.h"
#include "HDSquare.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <kit/screens/NavigationController.h>
#include <session/LoginAndRegister.h>
#include <square/pages/SquareBrowser.h>

namespace SquareRouter {

ViewController *userPage(const UserVisit &) { return Doors::notice(u"Ta的个人主页"_s); }

ViewController *detailPage(const QString &) { return Doors::notice(u"详情"_s); }

ViewController *photoViewer(const HDNoticeMain &, int) { return Doors::notice(u"查看图片"_s); }

ViewController *publishScreen(std::function<void()>) { return Doors::notice(u"发布"_s); }

ViewController *topicPicker(std::function<void(const HDHotTopic &)>) { return Doors::notice(u"话题"_s); }

ViewController *browser(const QString &address, const QString &titleName)
{
    return new HDSquareBrowserViewController(address, titleName);
}

void push(ViewController *from, ViewController *screen)
{
    // Takes the screen over: when from is not on top, a screen without a parent is deleted, so
    // callers must not use it afterwards.
    if (from->isOnTop())
        from->navigationController()->push(screen);
    else if (!screen->parent())
        delete screen;
}

void showLogin(ViewController *from)
{
    constexpr int red = 1;
    session()->customFaceStyle(red);
    Doors::knock(AccountDoors::open().login, from->navigationController());
}

void showLandingPage(ViewController *from, const QString &address, const QString &title)
{
    if (!HDCommonCore::isWebAddress(address)) return;
    // The presenter is handed over first, so that it is known when the landing page opens.
    Doors::pass(AdvertisingDoors::open().advertisementPresenter, from);
    Doors::knock(AdvertisingDoors::open().landingPage, address, title,
                 HDSquare::sharedHDSquare().getNavColor());
}

} // namespace SquareRouter

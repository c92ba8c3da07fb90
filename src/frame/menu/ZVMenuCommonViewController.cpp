/*
 * Opens the screens behind the menu's entries. The entry's MenuKind picks the function, which as a
 * rule gets a screen from a door and hands it to show; that lays it over the window or makes it
 * the root with the main menu on it. AppContext's navCtl remembers the screen laid over the
 * window, and closeOverlay and leftReturnMethod go by it. The more list and the contribution form
 * opened from the list do not pass through show.
 */
#include "ZVMenuCommonViewController.h"

#include "MenuKinds.h"
#include "ZVMenuConfiguration.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/doors/SquareDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/AppContext.h>
#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/widgets/bar/MenuPlace.h>
#include <core/widgets/notices/Toasts.h>
#include <core/widgets/outside/OtherApp.h>
#include <kit/screens/PhoneWindow.h>

namespace {

ZVMenuConfiguration *configuration() { return ZVMenuConfiguration::sharedZVMenuConfiguration(); }

void login() { AccountDoors::open().login(nullptr); }

void makeRoot(ViewController *screen) { PhoneWindow::key()->setRoot(new NavigationController(screen)); }

// Empty as long as the form has to ask for the login.
QString contributor() { return UserControl::needsLogin() ? QString() : UserControl::userId(); }

// What a contributor has begun in the bar waits for him, and for nobody else, until the form ends itself.
ViewController *formInBar(const QString &title)
{
    // Forms are kept by user ID. A QPointer turns null once its form is deleted, so the next look
    // finds nothing and a new form is made.
    static QHash<QString, QPointer<ViewController>> begun;
    const QString reader = contributor();
    if (ViewController *form = begun.value(reader)) return form;
    ViewController *form = ProfileDoors::open().contribute(ContributionLevel::FromBar, title, {});
    // Without a login there is no ID to keep the form under, so it is made anew each time.
    if (reader.isEmpty()) return form;
    // The window becomes the parent, so the form's life does not hang on the root that shows it at
    // the moment.
    form->setParent(PhoneWindow::key());
    return begun[reader] = form;
}

// Another reader's own form takes the place at once.
void showFormInBar(const ZVMenu &menu)
{
    ViewController *form = formInBar(menu.title);
    ZVMenuCommonViewController::show(form, menu);
    const NavigationController *shown = form->navigationController();
    // Asked for only after show, which has put the form into a new NavigationController. If the
    // form was opened without a login, reader is empty; a login as "7" then makes the two differ
    // and brings the form of "7". The same reader, or another root by then, changes nothing.
    PresentUser::followLogins(form->navigationController(), [=, reader = contributor()](bool) {
        if (PhoneWindow::key()->root() == shown && contributor() != reader) showFormInBar(menu);
    });
}

} // namespace

void ZVMenuCommonViewController::open(const ZVMenu &menu) { MenuKind::of(menu.type).open(menu); }

bool ZVMenuCommonViewController::showsAScreen(const ZVMenu &menu)
{
    // Only an entry for another app can fail to show a screen: when that app is installed, or when
    // there is no web page to open in its place.
    return menu.type != ZVMenu::OtherApp || (menu.hasWebPage() && !OtherApp::isInstalled(menu.appid));
}

void ZVMenuCommonViewController::closeOverlay(ScreenList::Slide slide)
{
    // navCtl is cleared before the removal, so it no longer names a screen that is on its way out.
    // The QPointer covers one that was deleted earlier.
    const QPointer<NavigationController> laid = std::exchange(AppContext::shared().navCtl, nullptr);
    if (laid) PhoneWindow::key()->remove(laid, slide);
}

void ZVMenuCommonViewController::show(ViewController *screen, const ZVMenu &menu)
{
    if (menu.isOverWindow()) {
        closeOverlay(); // after a second tap, while the first screen still slides in
        auto *navigation = new NavigationController(screen);
        AppContext::shared().navCtl = navigation;
        return PhoneWindow::key()->lay(navigation, ScreenList::Slide::FromRight);
    }
    // There is a single main menu view, so it moves to the new screen before that screen replaces
    // the old root.
    screen->addChild(configuration()->getMainMenuView());
    configuration()->showOrHiddenMenuView(0);
    makeRoot(screen);
}

void ZVMenuCommonViewController::toChat(const ZVMenu &menu)
{
    // A chat from the list lies over the current root, so position keeps its value.
    if (!menu.isOverWindow()) AppContext::shared().position = AppContext::ChatIsRoot;
    show(ChatDoors::open().chat(menu.title, configuration()->discoverNavColor(),
                                MenuPlace::roomForMenu(menu.menuLevel()), menu.isOverWindow()),
         menu);
}

void ZVMenuCommonViewController::toMorePage(const ZVMenu &menu)
{
    AppContext::shared().currentPageLocation = AppContext::OnMorePage;
    show(ProfileDoors::open().morePage(), menu);
}

void ZVMenuCommonViewController::toMoreList()
{
    if (ViewController *list = configuration()->getMoreMenuView()) PhoneWindow::key()->lay(list);
}

void ZVMenuCommonViewController::toSquare(const ZVMenu &menu)
{
    AppContext::shared().currentPageLocation =
        menu.isOverWindow() ? AppContext::SquareFromList : AppContext::SquareFromBar;
    show(SquareDoors::open().square(menu.title, menu.menuLevel()), menu);
}

void ZVMenuCommonViewController::toShop(const ZVMenu &menu)
{
    show(ShopDoors::open().shop(menu.value, menu.title, menu.menuLevel()), menu);
}

void ZVMenuCommonViewController::toPromotionWall(const ZVMenu &menu)
{
    show(ShopDoors::open().promotionWall(menu.title, menu.menuLevel()), menu);
}

void ZVMenuCommonViewController::toTouGao(const ZVMenu &menu)
{
    if (!menu.isOverWindow()) return showFormInBar(menu);
    // Network and login are checked before anything is moved, so a refused tap leaves the list and
    // the bar where they are.
    if (!APIRequest::isReachable()) return Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    if (UserControl::needsLogin()) return login();
    // It needs the whole window; when it is closed it puts the list and the bar back.
    if (ViewController *list = configuration()->getMoreMenuView()) list->leaveCarrier();
    // Both shared views leave their carriers before the root is replaced; restoreMainMenu lays
    // them on the window again.
    configuration()->getMainMenuView()->leaveCarrier();
    makeRoot(ProfileDoors::open().contribute(ContributionLevel::FromList, menu.title, {}));
}

void ZVMenuCommonViewController::restoreMainMenu()
{
    toMoreList();
    PhoneWindow::key()->lay(configuration()->getMainMenuView());
    configuration()->showOrHiddenMenuView(0);
}

void ZVMenuCommonViewController::toCoins(const ZVMenu &menu)
{
    const auto toTheList = [] { MenuPlace::leave(MenuLevel::List); };
    // Only a coin home from the list is given a way back. From the bar the menu itself leads
    // elsewhere.
    show(menu.isOverWindow() ? coinHome(toTheList) : coinHome(), menu);
}

ViewController *ZVMenuCommonViewController::coinHome(std::function<void()> back)
{
    const UserMessage user = UserControl::profileOfCurrentUser();
    const QVariantMap parameters{{u"UserID"_s, UserControl::userId()},
                                 {u"UserName"_s, user.userName},
                                 {u"HeadImageURL"_s, user.userHeadUrl},
                                 {u"FaceStyle"_s, configuration()->faceStyle()},
                                 {u"Animated"_s, u"1"_s},
                                 {u"ZVGold-BtnImageName"_s, u"32044-custom"_s},
                                 {u"ZVGold-NewItems"_s, CoinDoors::open().newTasks()}};
    return CoinDoors::open().coinHome(parameters, UserControl::themeColor(), std::move(back));
}

void ZVMenuCommonViewController::toGoodLuck(const ZVMenu &menu)
{
    // The entry ends at the login here; the lottery is not opened by this call once the login is
    // done.
    if (UserControl::needsLogin()) return login();
    const LotteryLevel level = menu.isOverWindow() ? LotteryLevel::BehindMore : LotteryLevel::InBar;
    // The lottery gets a plain function that knows nothing of the entry, so leftReturnMethod has
    // to find out for itself where to return.
    show(CoinDoors::open().lottery(level, leftReturnMethod), menu);
}

void ZVMenuCommonViewController::leftReturnMethod()
{
    // A screen laid over the window means that the reader came from the list. Otherwise the
    // lottery is the root, with nothing beneath it, and the home is chosen instead.
    if (AppContext::shared().navCtl)
        MenuPlace::leave(MenuLevel::List);
    else
        configuration()->selectedHome();
}

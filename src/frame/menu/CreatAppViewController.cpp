/*
 * Opens a menu entry's web page and, for an entry of the bar, switches between the main menu and
 * the back button as pages load. The constructor fills the common description with its own hooks,
 * isStartPage judges the loaded address, and showAsStartPage applies the result. An entry from the
 * list changes nothing but the number of retries.
 */
#include "CreatAppViewController.h"

#include "MenuPage.h"
#include "ZVMenuCommonViewController.h"
#include "ZVMenuConfiguration.h"

#include <core/service/NetEngine.h>
#include <core/widgets/bar/MenuPlace.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/network/WebAddress.h>
#include <session/Endpoints.h>

CreatAppViewController::CreatAppViewController(const ZVMenu &menu)
    : WebScreen(menu.title), m_urlStr(menu.value)
{
    WebDescription description = menuPageDescription(menu, this);
    description.failure.retries = 4;
    if (!menu.isOverWindow()) {
        description.afterLoad = [this](const QString &address) { showAsStartPage(isStartPage(address)); };
        description.afterNoLoad = [this](const LoadEnd &end) { loadFailed(end); };
        // A start page that redirects leaves nothing to go back to, and no other way to the bar.
        description.close = [this] { showAsStartPage(true); };
    }
    describe(description);
}

void CreatAppViewController::open(const ZVMenu &menu)
{
    // Only an entry from the list is refused without a network. One from the bar still opens, and
    // loadFailed deals with what follows.
    if (menu.isOverWindow() && !APIRequest::isReachable())
        return Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    ZVMenuCommonViewController::show(new CreatAppViewController(menu), menu);
}

bool CreatAppViewController::isStartPage(const QString &address) const
{
    const QString host = Endpoints::host(u"business"_s);
    const AddressTest isKnown = Address::beginsWith(host, u"/phone/app-business.html?spreadflag="_s) ||
                                Address::beginsWith(host, u"/spreadmanage/index?spread="_s);
    const QUrl loaded(address), start(m_urlStr);
    // Query and fragment count too: with a start address ending in "?id=1", the same page with
    // "?id=2" is not the reader's start page.
    const bool isOwn = WebAddress::isSamePage(loaded, start) && loaded.query() == start.query() &&
                       loaded.fragment() == start.fragment();
    return isOwn || address == u"about:blank" || isKnown(address);
}

void CreatAppViewController::showAsStartPage(bool isStart)
{
    backBtn()->setHidden(isStart);
    setBottomRoom(isStart ? MenuPlace::menuHeight : 0);
    // The reader may have taken the bar elsewhere while the page was on its way.
    ZVMenuConfiguration *menu = ZVMenuConfiguration::sharedZVMenuConfiguration();
    // 0 shows the bar and 1 hides it.
    if (childControllers().contains(menu->getMainMenuView())) menu->showOrHiddenMenuView(isStart ? 0 : 1);
}

void CreatAppViewController::loadFailed(const LoadEnd &end)
{
    if (!end.failed()) return;
    // With a page to go back to, the back button is the way out; without one, the bar has to be.
    page()->canGoBack() ? backBtn()->setHidden(false) : showAsStartPage(true);
}

/*
 * Shows the wall of promotions in a web screen whose behaviour depends on the menu level. Opened
 * from the list, it has a working close button and a lasting way back; on the bar, the back button
 * is hidden while the home page shows. home() supplies the address for the first load and for each
 * restart through the bridge, and isHome() recognises that page again for the back button and the
 * way back.
 */
#include "ZVADWallViewController.h"

#include <core/widgets/bar/MenuPlace.h>
#include <session/LoginAndRegister.h>

ZVADWallViewController::ZVADWallViewController(const QString &titleName, MenuLevel level)
    : WebScreen(titleName), m_level(level), m_bridge(this, manner()),
      m_sharing(this, {.addresses = m_bridge.addresses(),
                       .pages = {ShopPage::Wall, ShopPage::OrderDetail, ShopPage::CommodityDetail},
                       .postsToSquare = true})
{
    describe({.nav = makeBar(),
              .bottomRoom = MenuPlace::roomForMenu(level),
              .pageName = u"wall page"_s,
              .start = [this] { return home(); },
              .waiting = {WebWaiting::FirstLoad},
              .failure = {.retries = 3,
                          .isRetried = [](const auto &end) { return end.reason == LoadEnd::Cancelled; }},
              .backRules = backRules(),
              .afterLoad = [this](const QString &address) { showBackBtn(isHome()(address)); },
              .afterNoLoad =
                  [this](const LoadEnd &end) {
                      // Either address can mean home: the page that still stands after a failed
                      // step, or the home page that itself did not load.
                      showBackBtn(isHome()(page()->address()) || isHome()(end.address));
                  },
              .close =
                  [level] {
                      // On the bar closing does nothing, so the rule for the home page has no
                      // effect there.
                      if (level == MenuLevel::List) MenuPlace::leave(level);
                  }});
}

ShopBridge::Manner ZVADWallViewController::manner()
{
    using enum ShopRow;
    const QString orders = u"我的订单"_s;
    return {.rows = {CommodityList, LoginCheck, Purchase, Download, Online, DirectOnline, WallLists,
                     ContactOwner},
            .addresses = ShopAddresses::withPrefix({}),
            .afterPayment = {.waits = true, .title = orders},
            .afterGivingUp = {.withCredential = true, .title = orders},
            .start = [this] { return home(); }};
}

CustomNav *ZVADWallViewController::makeBar()
{
    const bool closes = m_level == MenuLevel::List;
    const CustomNav::Button share{[this] { m_sharing.commodityShare(); }, u"分享有分成"_s, true};
    // The type is spelled out because a bare lambda and nullptr have no common type for the choice
    // below.
    const CustomNav::Action toTheList = [this] { close(); };
    return CustomNav::commonCustomNav(title(), this, {[this] { back(); }, {}, !closes},
                                      {closes ? toTheList : nullptr, u"关闭"_s}, share);
}

QList<BackRule> ZVADWallViewController::backRules()
{
    // The rule with the empty test names no page and stands last, behind those for particular
    // pages.
    return {{m_bridge.isOrderList(), [this] { goHome(); }},
            m_bridge.leavingPayment(),
            {isHome(), [this] { close(); }},
            m_bridge.returnFromCashier(),
            {{}, [this] { stepBackOrClose(); }}};
}

PageRequest ZVADWallViewController::home() const
{
    // The address stays the same for everybody; only an official login adds the credential.
    return {.address = m_bridge.addresses().promotionWall(),
            .withCredential = session()->isUserOfficialLogin()};
}

AddressTest ZVADWallViewController::isHome() const
{
    return Address::beginsWith(m_bridge.addresses().shop, u"/setmobile/index"_s);
}

void ZVADWallViewController::goHome()
{
    // The bridge was given "我的订单" as a title for after a payment, so the screen's own title is put
    // back first.
    nav()->setTitle(title());
    m_bridge.start();
}

void ZVADWallViewController::stepBackOrClose()
{
    nav()->setTitle(title());
    // With no former page left, the step back turns into closing.
    page()->canGoBack() ? page()->goBack() : close();
}

// From the list there is always a way back.
void ZVADWallViewController::showBackBtn(bool atHome)
{
    if (m_level == MenuLevel::Bar) nav()->part(CustomNav::Back)->setHidden(atHome);
}

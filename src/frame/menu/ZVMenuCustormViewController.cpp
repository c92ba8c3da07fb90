#include "ZVMenuCustormViewController.h"

#include "ZVMenuCommonViewController.h"

#include <core/doors/Doors.h>
#include <core/state/Notifications.h>
#include <core/widgets/PhoneCall.h>
#include <frame/homes/HomeLayout.h>
#include <kit/NotificationCenter.h>

ZVMenuCustormViewController::ZVMenuCustormViewController(const ZVMenu &menu) : WebScreen(menu.title)
{
    const bool closes = menu.isOverWindow();
    const auto toTheList = [closes] {
        if (closes) NotificationCenter::instance().post(Notifications::backView);
    };
    const CustomNav::Button closeButton{closes ? CustomNav::Action(toTheList) : nullptr, u"关闭"_s};
    describe({.nav = CustomNav::menuCommonCustomNav(
                  menu.title, this, {.action = [this] { back(); }, .hidden = !closes}, closeButton),
              .bottomRoom = closes ? 0 : HomeLayout::barFrame.height(),
              .pageName = u"menu page"_s,
              .start = PageRequest{menu.value},
              .waiting = {.progressLine = true},
              .failure = {WebFailure::TapToRetry},
              .close = toTheList});
    setBackBtn(nav()->part(CustomNav::Back));
    page()->addRule(this, PhoneCall::rule());
    connect(page(), &WebPage::loadFinished, this,
            [this, closes] { m_backBtn->setHidden(!closes && !page()->canGoBack()); });
}

void ZVMenuCustormViewController::showCustomWebView(const ZVMenu &menu)
{
    if (!menu.hasWebPage()) return Doors::sayNotThere();
    ZVMenuCommonViewController::show(new ZVMenuCustormViewController(menu), menu);
}

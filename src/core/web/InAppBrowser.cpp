#include "InAppBrowser.h"

#include <core/widgets/PhoneCall.h>
#include <kit/device/OutsideApps.h>
#include <kit/screens/PhoneWindow.h>

ZVCommonLinkViewController::ZVCommonLinkViewController(const QString &linkUrlString, const QString &navTitle)
    : WebScreen(navTitle), m_linkUrlString(linkUrlString)
{
    CustomNav *bar = CustomNav::commonCustomNavWithClose(navTitle, this, {[this] { back(); }},
                                                         {[this] { close(); }}, true, false);
    bar->part(CustomNav::Fourth)->setPicture(u"ZVTW_more_operation-ico"_s);
    bar->part(CustomNav::Fourth)->action = [this] { showMoreOPActionSheetView(); };
    describe({.nav = bar,
              .pageName = u"browser page"_s,
              .start = PageRequest{linkUrlString},
              .waiting = {.progressLine = true},
              .failure = {WebFailure::TapToRetry}});
    page()->addRule(this, PhoneCall::rule());
}

ZVCommonLinkViewController *ZVCommonLinkViewController::present(const QString &linkUrlString,
                                                                const QString &navTitle)
{
    auto *browser = new ZVCommonLinkViewController(linkUrlString, navTitle);
    PhoneWindow::key()->lay(browser, ScreenList::Slide::FromRight);
    return browser;
}

void ZVCommonLinkViewController::showMoreOPActionSheetView()
{
    const QStringList buttons{u"刷新"_s, u"safari中打开"_s, u"取消"_s};
    Alert::showSheet({}, buttons, this, [this](int button) {
        if (button == 0) retry();
        if (button == 1) OutsideApps::open(page()->address());
    });
}

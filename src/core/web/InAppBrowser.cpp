/*
 * Builds a browser screen around one address and, through present, lays it over the key window.
 * The navigation bar is made first, because the more button sits in one of its parts and describe
 * takes the finished bar along with the start address and the way to show progress and failure.
 */
#include "InAppBrowser.h"

#include <kit/screens/PhoneWindow.h>

ZVCommonLinkViewController::ZVCommonLinkViewController(const QString &linkUrlString, const QString &navTitle)
    : WebScreen(navTitle), m_linkUrlString(linkUrlString)
{
    CustomNav *bar = CustomNav::commonCustomNavWithClose(navTitle, this, {[this] { back(); }},
                                                         {[this] { close(); }}, true, false);
    makeMoreButton(bar->part(CustomNav::Fourth));
    describe({.nav = bar,
              .pageName = u"browser page"_s,
              .start = PageRequest{linkUrlString},
              .waiting = {.progressLine = true},
              .failure = {WebFailure::TapToRetry}});
}

ZVCommonLinkViewController *ZVCommonLinkViewController::present(const QString &linkUrlString,
                                                                const QString &navTitle)
{
    auto *browser = new ZVCommonLinkViewController(linkUrlString, navTitle);
    PhoneWindow::key()->lay(browser, ScreenList::Slide::FromRight);
    return browser;
}

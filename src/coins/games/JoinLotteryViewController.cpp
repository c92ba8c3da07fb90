/*
 * Shows a download page in a web screen of its own, with a back button and a closing one, in the
 * games' shared navigation colour.
 */
#include "JoinLotteryViewController.h"

#include "../GoldModuleCommHelp.h"

#include <core/web/bridges/SessionHandOver.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/PhoneWindow.h>

JoinLotteryViewController::JoinLotteryViewController(const QString &urlString)
{
    describe(
        {.nav = CustomNav::commonCustomNav({}, this, {[this] { back(); }}, {[this] { close(); }, u"关闭"_s}),
         .color = GoldModuleCommHelp::shareInstance().getGMNavColor(),
         .pageName = u"download page"_s,
         .start = PageRequest{urlString},
         .waiting = {WebWaiting::FirstLoad}});
}

void JoinLotteryViewController::present(const QString &urlString)
{
    // Both checks come before the screen is made, so a refused address creates nothing and changes
    // nothing on the window.
    if (WebAddress::isWeb(QUrl(urlString)) && !SessionHandOver::wouldTellAStranger(urlString))
        PhoneWindow::key()->lay(new JoinLotteryViewController(urlString), ScreenList::Slide::FromRight);
}

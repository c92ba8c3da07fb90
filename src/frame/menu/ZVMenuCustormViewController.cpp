/*
 * Shows the web page of a menu entry as a screen, or a notice when the entry has none.
 */
#include "ZVMenuCustormViewController.h"

#include "MenuPage.h"
#include "ZVMenuCommonViewController.h"

#include <core/widgets/notices/Toasts.h>

ZVMenuCustormViewController::ZVMenuCustormViewController(const ZVMenu &menu) : WebScreen(menu.title)
{
    WebDescription description = menuPageDescription(menu, this);
    description.waiting = {.progressLine = true};
    description.failure = {WebFailure::TapToRetry};
    describe(description);
    setBackBtn(nav()->part(CustomNav::Back));
    // Decided anew after each load, since the history has changed by then. An entry laid over the
    // window keeps the button even on its first page.
    connect(page(), &WebPage::loadFinished, this,
            [this, closes = menu.isOverWindow()] { m_backBtn->setHidden(!closes && !page()->canGoBack()); });
}

void ZVMenuCustormViewController::showCustomWebView(const ZVMenu &menu)
{
    if (!menu.hasWebPage()) return Toasts::displayHudError(u"未安装"_s + menu.title);
    ZVMenuCommonViewController::show(new ZVMenuCustormViewController(menu), menu);
}

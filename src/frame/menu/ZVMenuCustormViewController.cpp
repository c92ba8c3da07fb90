#include "ZVMenuCustormViewController.h"

#include "ZVMenuCommonViewController.h"

#include <core/doors/Doors.h>
#include <core/state/Notifications.h>
#include <core/widgets/PhoneCall.h>
#include <kit/NotificationCenter.h>

ZVMenuCustormViewController::ZVMenuCustormViewController(const ZVMenu &menu)
    : ViewController(u"News/Frame/ZVMenuCustormView.qml"_s), m_menu(menu), m_page(new WebPage(this))
{
    setTitle(menu.title);
    const bool closes = menu.isOverWindow();
    const CustomNav::Button back{.action = [this] { goBack(); }, .hidden = !closes};
    const CustomNav::Action close = closes ? CustomNav::Action([this] { this->close(); }) : nullptr;
    m_nav = CustomNav::menuCommonCustomNav(menu.title, this, back, {close, u"关闭"_s});
    setBackBtn(m_nav->part(CustomNav::Back));
    m_page->addRule(this, PhoneCall::rule());
    connect(m_page, &WebPage::loadFinished, this, &ZVMenuCustormViewController::finished);
}

void ZVMenuCustormViewController::showCustomWebView(const ZVMenu &menu)
{
    if (!menu.hasWebPage()) return Doors::sayNotThere();
    ZVMenuCommonViewController::show(new ZVMenuCustormViewController(menu), menu);
}

void ZVMenuCustormViewController::goBack()
{
    if (m_page->canGoBack())
        m_page->goBack();
    else if (isOverWindow())
        close();
}

void ZVMenuCustormViewController::close() { NotificationCenter::instance().post(Notifications::backView); }

void ZVMenuCustormViewController::finished(bool succeeded)
{
    if (!isOverWindow()) m_backBtn->setHidden(!m_page->canGoBack());
    if (std::exchange(m_failed, !succeeded) == succeeded) Q_EMIT failedChanged();
}

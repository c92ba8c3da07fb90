#include "RootViewController.h"

RootViewController::RootViewController() : ViewController(QStringLiteral("News/Frame/RootView.qml"))
{
    if (!Doors::open().columnPager) return;
    m_pager = Doors::open().columnPager();
    addChild(m_pager);
}

void RootViewController::showColumn(const Part &firstLevel)
{
    if (m_pager) m_pager->showColumn(firstLevel);
}

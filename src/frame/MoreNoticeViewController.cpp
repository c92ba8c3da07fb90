#include "MoreNoticeViewController.h"

MoreNoticeViewController::MoreNoticeViewController(const QString &title)
    : MorePage(QStringLiteral("News/Frame/MoreNoticeView.qml")), m_nav(CustomNav::customNav(title, this))
{
    setTitle(title);
}

MorePage *MoreNoticeViewController::morePage(const QString &title)
{
    const auto &door = Doors::open().morePage;
    return door ? door() : new MoreNoticeViewController(title);
}

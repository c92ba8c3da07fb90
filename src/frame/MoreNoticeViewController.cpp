/*
 * Fills the reader's own tab when no other page is registered for it, and tells whether somebody
 * is logged in and under which name. Nothing about the reader is kept here: the state is read on
 * each call, and the login, logout and refresh notifications only emit changed() so that it is
 * read again.
 */
#include "MoreNoticeViewController.h"

#include "ZVMenuConfiguration.h"

#include <core/AccountMarks.h>
#include <core/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/Values.h>

MoreNoticeViewController::MoreNoticeViewController(const QString &title)
    : MorePage(QStringLiteral("News/Frame/MoreNoticeView.qml")), m_nav(CustomNav::customNav(title, this))
{
    setTitle(title);
    for (const char *news : {"ZVLoginIn", "ZVLoginOut", "ZVRefreshUserInfomation"})
        NotificationCenter::instance().observe(QLatin1String(news), this,
                                               [this](const Notification &) { Q_EMIT changed(); });
}

MorePage *MoreNoticeViewController::morePage(const QString &title)
{
    // A registered page wins, and it is made without the title, which serves the notice alone.
    const auto &door = Doors::open().morePage;
    return door ? door() : new MoreNoticeViewController(title);
}

QString MoreNoticeViewController::reader() const
{
    if (!UserControl::hasCerUserLogin()) return QStringLiteral("尚未登录");
    const std::optional<UserMessage> profile = UserControl::currentUserMessage();
    // The stored profile may belong to somebody else or lack a name. Its name is used only if its
    // id is that of the present user; otherwise the text just says that he is logged in.
    const bool isKnown = profile && profile->userId == UserControl::userId() && !profile->userName.isEmpty();
    return isKnown ? profile->userName : QStringLiteral("已登录");
}

bool MoreNoticeViewController::isPointed() const
{
    return UserControl::hasCerUserLogin() && Values::integer(AccountMarks::mark(UserControl::userId())) == 1;
}

void MoreNoticeViewController::openAccount()
{
    // The mark is emptied before changed() goes out, so that listeners already read the new state.
    // The account opens with or without a point.
    if (isPointed()) {
        AccountMarks::setMark(UserControl::userId(), {});
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(true);
        Q_EMIT changed();
    }
    Doors::knock(Doors::open().accountManage, nullptr);
}

/*
 * Shows who is logged in and whether something new waits, both worked out afresh at each call and
 * not stored here. Login, logout, refreshed user data, CombinedData and showAlertPoint all end in
 * the one signal that makes QML read them again.
 */
#include "MoreNoticeViewController.h"

#include "ZVMenuConfiguration.h"

#include <core/doors/AccountDoors.h>
#include <core/state/AccountMarks.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/text/Values.h>

MoreNoticeViewController::MoreNoticeViewController(const QString &title)
    : MorePage(u"News/Frame/MoreNoticeView.qml"_s), m_nav(CustomNav::customNav(title, this))
{
    setTitle(title);
    for (const NotificationName news :
         {Notifications::loginIn, Notifications::loginOut, Notifications::refreshUserInformation})
        NotificationCenter::instance().observe(news, this,
                                               [this](const Notification &) { Q_EMIT changed(); });
}

MorePage *MoreNoticeViewController::morePage(const QString &title)
{
    const auto &door = ProfileDoors::open().morePage;
    // A door that is set makes the page and gets no title; this class is used only without one.
    return door ? door() : new MoreNoticeViewController(title);
}

QString MoreNoticeViewController::reader() const
{
    if (!UserControl::hasCerUserLogin()) return u"尚未登录"_s;
    const std::optional<UserMessage> profile = UserControl::currentUserMessage();
    // The stored profile may be another user's or lack a name. Then "已登录" stands in for the name.
    const bool isKnown = profile && profile->userId == UserControl::userId() && !profile->userName.isEmpty();
    return isKnown ? profile->userName : u"已登录"_s;
}

bool MoreNoticeViewController::isPointed() const
{
    return UserControl::hasCerUserLogin() && Values::integer(AccountMarks::mark(UserControl::userId())) == 1;
}

void MoreNoticeViewController::openAccount()
{
    if (isPointed()) {
        // The mark is emptied before changed goes out, because isPointed reads it again from
        // AccountMarks.
        AccountMarks::setMark(UserControl::userId(), {});
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(true);
        Q_EMIT changed();
    }
    Doors::knock(AccountDoors::open().accountManage, nullptr);
}

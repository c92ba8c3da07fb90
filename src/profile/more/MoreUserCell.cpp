#include "MoreUserCell.h"

#include <core/state/AccountMarks.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/text/Values.h>

MoreUserCell::MoreUserCell(QObject *owner) : QObject(owner)
{
    configerCell();
    if (m_pointed) m_pointFrame = {75, 5, 8, 8}; // a point that was there first is the smaller one
    for (const NotificationName news :
         {Notifications::loginIn, Notifications::loginOut, Notifications::refreshUserInformation})
        NotificationCenter::instance().observe(news, this, [this](const Notification &) { configerCell(); });
}

void MoreUserCell::configerCell()
{
    m_loggedIn = UserControl::hasCerUserLogin();
    m_userInfo = m_loggedIn ? UserControl::profileOfCurrentUser() : UserMessage();
    const qint64 mark = m_loggedIn ? Values::integer(AccountMarks::mark(UserControl::userId())) : 0;
    if (mark == 0 || mark == 1) m_pointed = mark == 1;
    Q_EMIT changed();
}

void MoreUserCell::removeAlertPoint()
{
    AccountMarks::setMark(UserControl::userId(), {});
    configerCell();
}

QString MoreUserCell::name() const
{
    if (!m_loggedIn) return u"未登陆"_s;
    const QString oneLine = m_userInfo.userName.simplified();
    return oneLine.isEmpty() ? u" "_s : oneLine;
}

QString MoreUserCell::sexPicture() const
{
    if (!m_loggedIn) return {};
    return m_userInfo.sexNum == 1 ? u"nv"_s : u"nan"_s;
}

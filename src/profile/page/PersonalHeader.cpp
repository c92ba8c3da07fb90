/*
 * Turns the current profile and two optional counts into the texts and pictures of the page's
 * head. Each setter stores its value before it signals, so a binding that reads again on the
 * signal finds the new one.
 */
#include "PersonalHeader.h"

#include <core/state/UserControl.h>

namespace {

QString tabText(const QString &name, std::optional<int> count)
{
    // A count of 0 is still shown, as "评论 0".
    return count ? u"%1 %2"_s.arg(name).arg(*count) : name;
}

} // namespace

QString PersonalHeader::name() const
{
    const QString name = m_user.userName.simplified();
    return name.isEmpty() ? u" "_s : name;
}

QString PersonalHeader::sexPicture() const { return m_user.sexNum == 1 ? u"nv"_s : u"nan"_s; }

QString PersonalHeader::commentTab() const { return tabText(u"评论"_s, m_commentCount); }

QString PersonalHeader::collectTab() const { return tabText(u"收藏"_s, m_collectCount); }

void PersonalHeader::showUser()
{
    m_loggedIn = UserControl::hasCerUserLogin();
    // A guest gets an empty record, so nothing of the last user stays on show.
    m_user = m_loggedIn ? UserControl::profileOfCurrentUser() : UserMessage();
    Q_EMIT userChanged();
}

void PersonalHeader::setCommentCount(std::optional<int> count)
{
    m_commentCount = count;
    Q_EMIT tabsChanged();
}

void PersonalHeader::setCollectCount(std::optional<int> count)
{
    m_collectCount = count;
    Q_EMIT tabsChanged();
}

void PersonalHeader::setShowsFavourites(bool shows)
{
    m_showsFavourites = shows;
    Q_EMIT tabsChanged();
}

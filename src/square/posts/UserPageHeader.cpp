/*
 * Fills the header with two separate requests, one for name, icon and mood, the other for the
 * level; until they answer, the name is the one the opener knew. Blank values fall back through
 * `unlessBlank`. A failed user request or a visit to the own profile sets
 * `m_shouldReloadNameAndIcon`, and `reloadIfNeeded` acts on it. The button leads to the login, the
 * own profile or a chat, and failures leave through the signal `failed`.
 */
#include "UserPageHeader.h"

#include "UserPageTexts.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/service/NetEngine.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>
#include <square/HDSquare.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>

namespace {

QString unlessBlank(const QString &text, const QString &otherwise)
{
    return HDCommonCore::isBlankString(text) ? otherwise : text;
}

// Rounds the measured width up and keeps it between 60 and 107: 72.3 becomes 73, 20 becomes 60,
// and 115 becomes 107.
double roomForName(const QString &name)
{
    constexpr int fontSize = 18, measuredWithin = 115;
    constexpr double narrowest = 60, widest = 107;
    return std::clamp(std::ceil(HDCommonCore::getTextSize(name, fontSize, measuredWithin).width()), narrowest,
                      widest);
}

} // namespace

// The name is made from `m_userInfo` and the width from the name. Members are initialised in the
// order of their declaration, so the header must go on declaring them in this order.
UserPageHeader::UserPageHeader(ViewController *page, const UserVisit &visit)
    : QObject(page), m_page(page), m_userId(visit.userId), m_userAppId(visit.userAppId),
      m_userInfo(visit.particularUserInfo), m_setUpController(visit.setUpController),
      m_name(HDCommonCore::shown(HDCommonCore::strNameISUser(m_userInfo)).simplified()),
      m_nameWidth(roomForName(m_name))
{
    // A screen without a parent is given to the page and deleted with it; one that has a parent
    // stays with that.
    if (m_setUpController && !m_setUpController->parent()) m_setUpController->setParent(page);
}

bool UserPageHeader::isOwnRecord() const
{
    // Goes by the opener's record, not by `m_userId`. An empty id is nobody's, even when the
    // reader's is empty too.
    return !m_userInfo.userId.isEmpty() && m_userInfo.userId == HDUserDefault::userId();
}

void UserPageHeader::getUserInfoAndMood()
{
    // Nothing here takes the sign down: the callback's capture holds it, for as long as the
    // request keeps that callback.
    const auto complete = [this, sign = loadingSign(m_page, {}, false)](const QJsonValue &reply) {
        showUser(reply.toObject());
    };
    HDHttpRequest::requestWithURL(SquareAddress::user(u"GetUserBasicInfoNew"_s),
                                  QJsonObject{{u"userId"_s, m_userId}}, this, complete, [this] {
                                      // The page calls `reloadIfNeeded` when it appears and on a
                                      // pull at the top, which makes up for the lost answer.
                                      m_shouldReloadNameAndIcon = true;
                                      Q_EMIT failed(UserPageTexts::unanswered());
                                  });
}

void UserPageHeader::showUser(const QJsonObject &user)
{
    setUserMood(Values::text(user[u"Description"]));
    setupUserIconAndUserName(Values::text(user[u"HeadIcon"]), Values::text(user[u"Name"]));
    Q_EMIT changed();
}

// Mood and name have one line each.
void UserPageHeader::setUserMood(const QString &mood)
{
    m_userMood = unlessBlank(mood.simplified(), u"这个家伙很懒，什么都没有留下"_s);
}

void UserPageHeader::setupUserIconAndUserName(const QString &icon, const QString &name)
{
    // For the reader's own record the stored icon takes the place of the service's. If the choice
    // is blank, the opener's icon is used, and whatever is not a web address ends as empty text.
    const QString address =
        unlessBlank(isOwnRecord() ? HDUserDefault::userIcon() : icon, m_userInfo.headerIcon);
    m_userIconURL = WebAddress::isWeb(address) ? address : QString();
    // The service's name comes first, then the opener's, then the fixed word. A name of nothing
    // but spaces counts as blank.
    m_name = unlessBlank(name.simplified(), unlessBlank(m_userInfo.name.simplified(), u"佚名"_s));
}

void UserPageHeader::getUserLebel()
{
    // Failures here leave the reload mark alone, as `reloadIfNeeded` asks for the user and not for
    // the level.
    if (!APIRequest::isReachable()) return Q_EMIT failed(UserPageTexts::offline());
    const auto complete = [this](const QJsonValue &reply) {
        m_userLevel = QString::number(Values::integer(reply[u"Level"]));
        Q_EMIT changed();
    };
    HDHttpRequest::requestWithURL(SquareAddress::growth(u"GetUserKQLevelByUserID"_s),
                                  QJsonObject{{u"userId"_s, m_userId}}, this, complete,
                                  [this] { Q_EMIT failed(UserPageTexts::unanswered()); });
}

void UserPageHeader::reloadIfNeeded()
{
    // The mark is cleared before the request starts, so a failure can set it again and a second
    // call meanwhile does not ask twice.
    if (std::exchange(m_shouldReloadNameAndIcon, false)) getUserInfoAndMood();
}

void UserPageHeader::sendMessageButtonClicked()
{
    if (!m_page->isOnTop()) return;
    // Comes before the choice below, which compares the record with the reader's id.
    if (HDUserDefault::needsLogin()) return AccountDoors::open().login(m_page->navigationController());
    isOwnRecord() ? openOwnProfile() : openChat();
}

void UserPageHeader::openOwnProfile()
{
    m_shouldReloadNameAndIcon = true;
    // The pointer is null when the opener gave no screen or when that screen has since been
    // deleted.
    SquareRouter::push(m_page, m_setUpController ? m_setUpController.get()
                                                 : HDSquare::sharedHDSquare().ownerViewController());
}

void UserPageHeader::openChat()
{
    ViewController *chat = ChatDoors::open().chatWith(m_userInfo.userId, HDCommonCore::shown(m_userInfo.name),
                                                      HDCommonCore::shown(m_userInfo.headerIcon),
                                                      HDCommonCore::shown(m_userAppId));
    if (!chat) return Q_EMIT failed(u"十分抱歉，您暂时无法发送消息"_s);
    SquareRouter::push(m_page, chat);
}

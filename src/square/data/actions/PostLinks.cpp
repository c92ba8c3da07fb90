/*
 * Turns taps in a post into what follows them: a profile, photos, details, a linked page, another
 * app, a phone call or the login. Screens are opened from m_screen by way of SquareRouter, and
 * m_manner decides which taps on people are passed over and where links open. Taps on people meet
 * in visit, and pages for the browser meet in browse, so the checks for both stand there.
 */
#include "PostLinks.h"

#include <core/web/rules/OwnPages.h>
#include <core/widgets/OtherApp.h>
#include <core/widgets/PhoneCall.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>
#include <square/data/SquareRouter.h>

namespace {

constexpr QStringView advertisedLink = u"6", linkWithIdentity = u"8"; // sources of posts

// Both are empty without an official account.
QString identityInQuery()
{
    // Percent-encoding keeps an id within its value: a&b goes out as a%26b.
    const auto told = [](const QString &id) {
        return HDUserDefault::isUserOfficialLogin() ? QString::fromLatin1(QUrl::toPercentEncoding(id))
                                                    : QString();
    };
    // One arg call fills both places. In a second call, a %1F from the encoding would itself be
    // taken for the placeholder %1.
    return u"&userId=%1&sessionId=%2"_s.arg(told(HDUserDefault::userId()), told(session()->getSessionId()));
}

// The longer address is the one that is tested: behind a bare host, the identity would become part of its
// name.
QString withIdentityForOwnPages(const QString &address)
{
    const QString longer = address + identityInQuery();
    return HDUserDefault::isUserOfficialLogin() && OwnPages::isOwn(QUrl(longer)) ? longer : address;
}

} // namespace

void PostLinks::isLoginWithController() { SquareRouter::showLogin(m_screen); }

void PostLinks::visit(const HDOrgUserInfoShortDTO &user, const QString &userId, const QString &appId)
{
    // A tap on the user whose page is already shown opens nothing. Without the test for empty, a
    // post that has no user id would match an unset shownUserId.
    if (!m_manner.shownUserId.isEmpty() && userId == m_manner.shownUserId) return;
    SquareRouter::push(m_screen, SquareRouter::userPage({userId, user, appId}));
}

void PostLinks::pushToParticularsViewController(const HDNoticeMain &post)
{
    visit(post.userinfo, post.userid, post.appId);
}

void PostLinks::pushtoUserShare(const HDNoticePraise &praise)
{
    visit(praise.userinfo, praise.userid, praise.appId);
}

void PostLinks::pushtoUserFromComment(const HDNoticeComment &comment)
{
    if (m_manner.skipsOwnComments && comment.userid == HDUserDefault::userId()) return;
    visit(comment.userinfo, comment.userid, comment.appId);
}

void PostLinks::pushToSeePhotoViewController(int photo, const HDNoticeMain &post)
{
    // One of the two lists is enough to open the viewer.
    if (HDCommonCore::isBlankString(post.photourl) && HDCommonCore::isBlankString(post.smphoto_url)) return;
    SquareRouter::push(m_screen, SquareRouter::photoViewer(post, photo));
}

void PostLinks::popDetail(const HDNoticeMain &post)
{
    SquareRouter::push(m_screen, SquareRouter::detailPage(post.noticeid));
}

void PostLinks::pushToNewsViewController(const QString &address, const HDNoticeMain &post)
{
    const QString title = HDCommonCore::shown(post.data.title);
    const bool wantsIdentity = post.source == linkWithIdentity;
    // Outside the browser manner every link goes to the landing page, and source 8 may carry the
    // identity there. In the browser manner, sources 6 and 8 still go to the landing page, with
    // the address as it is; the others go to the browser.
    if (!m_manner.linksOpenInBrowser)
        SquareRouter::showLandingPage(m_screen, wantsIdentity ? withIdentityForOwnPages(address) : address,
                                      title);
    else if (wantsIdentity || post.source == advertisedLink)
        SquareRouter::showLandingPage(m_screen, address);
    else
        browse(address, title);
}

void PostLinks::browse(const QString &address, const QString &title)
{
    // Tested before the browser is built, so a blank download address from appSourcesClick creates
    // no screen.
    if (HDCommonCore::isWebAddress(address))
        SquareRouter::push(m_screen, SquareRouter::browser(address, title));
}

void PostLinks::makeCall(const QString &number) { PhoneCall::callPhone(number, u"+-()"); }

void PostLinks::appSourcesClick(const HDNoticeMain &post)
{
    // The download page is only for the case that the app could not be opened.
    if (!OtherApp::open(post.appId)) browse(post.appDownloadUrl, HDCommonCore::shown(post.appName));
}

void PostLinks::HDAdvHotTableViewCellDelegateAction(const HDCHotData &hotData)
{
    // A direct sale leads to the shop's own page, and its linkUrl is not looked at.
    if (hotData.source == HDCHotData::directSale) return directSellAction();
    SquareRouter::showLandingPage(m_screen, hotData.linkUrl, HDCommonCore::shown(hotData.title));
}

void PostLinks::directSellAction()
{
    const QString shop = Endpoints::propertyList(u"ipFile.plist"_s).value(u"api_host_wrc"_s).toString();
    // No & stands before %2 because identityInQuery begins with one. Without an official account
    // that part reads &userId=&sessionId=.
    const QString page =
        u"/SetMobile/Index?srcAppId=%1%2&changeOrg=00000000-0000-0000-0000-000000000000"_s.arg(
            HDUserDefault::appId(), identityInQuery());
    SquareRouter::showLandingPage(m_screen, Endpoints::address(shop + page), u"厂家直营"_s);
}

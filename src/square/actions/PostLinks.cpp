/*
 * Leads from a post to other screens and programs. Most ways end in SquareRouter, which is given
 * the screen that asks; calls and other apps go through their own helpers. The screen's PostManner
 * decides which taps lead nowhere and whether a link opens in the square's browser or on the
 * landing page.
 */
#include "PostLinks.h"

#include <core/shopping/ShopAddresses.h>
#include <core/web/bridges/SessionHandOver.h>
#include <core/widgets/outside/OtherApp.h>
#include <core/widgets/outside/PhoneCall.h>
#include <kit/network/WebAddress.h>
#include <session/LoginAndRegister.h>
#include <square/SquareRouter.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>

namespace {

constexpr QStringView advertisedLink = u"6", linkWithIdentity = u"8"; // sources of posts

// Only for the platform's own pages.
QString withIdentity(const QString &address)
{
    // Without an official login there is no identity to add, and the address stays as it is.
    if (!HDUserDefault::isUserOfficialLogin()) return address;
    const QString identity =
        Address::filled(u"&userId=%@&sessionId=%@"_s, {HDUserDefault::userId(), session()->getSessionId()});
    const QString longer = SessionHandOver::extended(address, identity);
    // A null result means that the address was not extended, so the plain one is opened.
    return longer.isNull() ? address : longer;
}

} // namespace

void PostLinks::isLoginWithController() { SquareRouter::showLogin(m_screen); }

void PostLinks::visit(const HDOrgUserInfoShortDTO &user, const QString &userId, const QString &appId)
{
    // On a user's own page, a tap on that user would only open the same page again. The test for
    // an empty id keeps this rule off the feed and the detail page, which show no one user.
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
    // One of the two addresses is enough to open the viewer; with both blank there is no photo to
    // show.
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
    // A link of source 8 opens on the landing page in both manners, but only the feed's manner
    // adds identity and title. On the detail page sources 6 and 8 go there with the bare address,
    // and the others to the browser.
    if (!m_manner.linksOpenInBrowser)
        SquareRouter::showLandingPage(m_screen, wantsIdentity ? withIdentity(address) : address, title);
    else if (wantsIdentity || post.source == advertisedLink)
        SquareRouter::showLandingPage(m_screen, address);
    else
        browse(address, title);
}

void PostLinks::browse(const QString &address, const QString &title)
{
    // Addresses come from posts and may be anything, so one that is not a web address opens
    // nothing.
    if (WebAddress::isWeb(address)) SquareRouter::push(m_screen, SquareRouter::browser(address, title));
}

void PostLinks::makeCall(const QString &number) { PhoneCall::callPhone(number, u"+-()"); }

void PostLinks::appSourcesClick(const HDNoticeMain &post)
{
    // The download page is the second choice, for when the app could not be opened.
    if (!OtherApp::open(post.appId)) browse(post.appDownloadUrl, HDCommonCore::shown(post.appName));
}

void PostLinks::HDAdvHotTableViewCellDelegateAction(const HDCHotData &hotData)
{
    // An entry of direct sale goes to the shop's own page, and its linkUrl is not used.
    if (hotData.source == HDCHotData::directSale) return directSellAction();
    SquareRouter::showLandingPage(m_screen, hotData.linkUrl, HDCommonCore::shown(hotData.title));
}

void PostLinks::directSellAction()
{
    SquareRouter::showLandingPage(m_screen, ShopAddresses::inEnvironment().promotionWall(), u"厂家直营"_s);
}

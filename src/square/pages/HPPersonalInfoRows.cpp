// The rows of the personal page, and where they lead.

#include "HPMyOrderViewController.h"
#include "HPPersonalInfoViewController.h"
#include "PersonalAddresses.h"
#include "SquareBrowser.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/web/bridges/RedEnvelopeCommands.h>
#include <kit/Log.h>
#include <kit/screens/NavigationController.h>
#include <session/LoginAndRegister.h>
#include <square/SquareRouter.h>

QList<QStringList> HPPersonalInfoViewController::itemNameList() const
{
    // The texts are also the keys by which choose finds a row's action, so a text changed here
    // must be changed there too. Prepending in this order puts 我的信息 above 我的帐户: with both shown,
    // the section reads 我的信息, 我的帐户, 我的金币, 我的消息.
    QStringList own{u"我的金币"_s, u"我的消息"_s};
    if (m_isShowMyAccount) own.prepend(u"我的帐户"_s);
    // This row needs the host's screen as well as the setting, since externalBtnMyInfo has no
    // other screen to fall back on.
    if (m_isShowMyInformation && m_myInformationController) own.prepend(u"我的信息"_s);
    QStringList pages{u"我的推广红包"_s, u"我的众销红包"_s, u"我的众筹红包"_s};
    if (m_isShowMyOrderList) pages.prepend(u"我的订单"_s);
    return {own, pages};
}

void HPPersonalInfoViewController::choose(const QString &text)
{
    using Page = HPPersonalInfoViewController;
    static const QHash<QString, void (Page::*)()> actions{{u"我的信息"_s, &Page::externalBtnMyInfo},
                                                          {u"我的帐户"_s, &Page::externalBtnMyAccount},
                                                          {u"我的金币"_s, &Page::externalBtnCheckgoldcoin},
                                                          {u"我的消息"_s, &Page::externalBtnZVCommunication},
                                                          {u"我的广场"_s, &Page::externalBtnMySquare},
                                                          {u"我的订单"_s, &Page::externalBtnMyOrderList},
                                                          {u"我的推广红包"_s, &Page::mineRedBonusAction},
                                                          {u"我的众销红包"_s, &Page::mineMultitudeSellAction},
                                                          {u"我的众筹红包"_s, &Page::mineCrowdfundingAction}};
    // A tap counts only while the page is on top, so a quick second one does not open another
    // screen over the first. A text without an action is ignored.
    if (isOnTop() && actions.contains(text)) (this->*actions.value(text))();
}

void HPPersonalInfoViewController::externalBtnMyInfo()
{
    if (session()->needsLogin()) return AccountDoors::open().login(navigationController());
    // The information screen belongs to the user who is logged in, so on the page of anyone else
    // the tap does nothing. The host's screen may also have been destroyed since the rows were
    // made.
    if (m_userId != session()->getUserID() || !m_myInformationController) return;
    // Makes viewWillAppear ask the service again on the way back, so that changes made there are
    // shown.
    m_shouldReloadNameAndIcon = true;
    navigationController()->push(m_myInformationController);
}

void HPPersonalInfoViewController::externalBtnMyAccount()
{
    constexpr int red = 1;
    qCDebug(moduleLog, "我的帐户显示之前");
    // The host's own screen goes first. Without one the account door opens its screen, and the
    // session's style is set before that.
    if (m_myAccountController) {
        navigationController()->push(m_myAccountController);
    } else {
        session()->customFaceStyle(red);
        AccountDoors::open().accountManage(navigationController());
    }
    qCDebug(moduleLog, "我的帐户显示之后");
}

void HPPersonalInfoViewController::externalBtnCheckgoldcoin()
{
    RedEnvelopeCommands::openCoins(this, RedEnvelopeCommands::coinParameters(userName(), userIconUrl()),
                                   getNavColor());
}

void HPPersonalInfoViewController::externalBtnZVCommunication()
{
    if (m_myCommunicationController) return navigationController()->push(m_myCommunicationController);
    const QString title = u"沟通"_s;
    // The chat takes over the colour of this page, except from a white bar, where it is given red.
    const QColor color = m_nav->isWhite() ? QColor(Qt::red) : getNavColor();
    navigationController()->push(ChatDoors::open().chat(title, color, 0, true));
}

void HPPersonalInfoViewController::externalBtnMyOrderList()
{
    navigationController()->push(new HPMyOrderViewController(getNavColor()));
}

void HPPersonalInfoViewController::externalBtnMySquare()
{
    // Hands on what the page shows, fallbacks included: while no name is known, the user page
    // receives 佚名.
    navigationController()->push(
        SquareRouter::userPage({.userId = m_userId,
                                .particularUserInfo = {userName(), userIconUrl(), m_userId},
                                .userAppId = m_userAppId,
                                .navigationColor = getNavColor()}));
}

void HPPersonalInfoViewController::mineRedBonusAction()
{
    // The address is built for the page's user, who need not be the one who is logged in.
    navigationController()->push(new HPSquareBrowserViewController(
        PersonalAddresses::wallet(m_userId, m_userAppId), u"我的推广红包"_s, getNavColor()));
}

void HPPersonalInfoViewController::mineMultitudeSellAction()
{
    showLandingPage(PersonalAddresses::saleEnvelopes(m_userId, m_userAppId), u"我的红包"_s);
}

void HPPersonalInfoViewController::mineCrowdfundingAction()
{
    // Unlike the other two red envelope pages, this address is built from the app alone, without
    // the user.
    showLandingPage(PersonalAddresses::crowdEnvelopes(m_userAppId), u"我的众筹红包"_s);
}

void HPPersonalInfoViewController::showLandingPage(const QString &address, const QString &title)
{
    // The presenter is named first, because landingPage itself is not told which screen it is
    // opened from.
    AdvertisingDoors::open().advertisementPresenter(this);
    AdvertisingDoors::open().landingPage(address, title, getNavColor());
}

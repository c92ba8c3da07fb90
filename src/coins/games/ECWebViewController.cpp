/*
 * Runs the page of one task and learns from the addresses it visits what to lay over it. The rules
 * in steps() show a coin badge, note errors or settle a place for sharing; pageCame then adds the
 * share button once the page has loaded, and scrolling moves it along. The ways out of the task
 * meet in leaveWith, which posts its news and leaves only once.
 */
#include "ECWebViewController.h"

#include "../GMFileUtil.h"
#include "../GoldModuleCommHelp.h"
#include "CoinBadge.h"
#include "GameAddress.h"

#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/web/rules/OwnPages.h>
#include <kit/Clock.h>
#include <kit/storage/Bundle.h>
#include <kit/text/JsonText.h>
#include <kit/text/Values.h>
#include <kit/web/WebProfile.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int startTimeout = 5'000, badgeTime = 1'000; // milliseconds
constexpr QRectF pageArea(0, 64, 320, 504);
constexpr QSizeF shareSize(100, 40);

} // namespace

ECWebViewController::ECWebViewController(const EarnTask &task)
    : WebScreen(task.m_Item2), m_task(task), m_share(this, [this] { return shareOffer(); })
{
    GameAddress::renewDeviceId();
    describe({.nav = CustomNav::moreDetailCustomNav(title(), this, u"top-fanhuinew"_s,
                                                    [this] { popToSupperViewControll(); }),
              .color = GoldModuleCommHelp::shareInstance().getGMNavColor(),
              .pageName = u"task page"_s,
              .start = [this] { return startPage(); },
              .waiting = {WebWaiting::FirstLoad},
              .rules = steps(),
              .afterLoad = [this](const QString &address) { pageCame(address); }});
    connect(page(), &WebPage::scrollOffsetChanged, this, &ECWebViewController::layShareButton);
    toObtainAppAddress();
}

// A task can lead anywhere: only the platform's own pages learn who plays.
PageRequest ECWebViewController::startPage()
{
    const bool isOwn = OwnPages::isOwn(QUrl(m_task.m_Item4));
    const QString address = Address::extended(
        m_task.m_Item4, GameAddress::getUrlParameter(isOwn ? session()->getSessionId() : QString()));
    // Compared as plain text in popToSupperViewControll, where another spelling of the same
    // address would count as another page. It serves until pageCame puts the address there to
    // which the start has really led.
    m_GoBackUrl = QUrl(address).toString(QUrl::FullyEncoded); // as the page tells it
    m_isStarting = true;
    return GameAddress::fresh(address, startTimeout);
}

void ECWebViewController::createTheWebView()
{
    if (m_coin_View) removeChild(m_coin_View);
    waitForLoad();
    load([this] { return startPage(); });
}

void ECWebViewController::toObtainAppAddress()
{
    if (UserControl::applicationContext().isEmpty()) return;
    const LibraryCall call{GMFileUtil::getURLAddressByKey(u"GetAppDownLondURL"_s),
                           JsonText().add("appId", Bundle::infoText(Bundle::appId)).text()};
    call.send(this, [this](const LibraryReply &reply) {
        if (reply.object().isEmpty()) return;
        const QString fallback = GMFileUtil::getURLAddressByKey(u"EarnShareURL"_s);
        m_ShareURL = Values::text(reply.object().value(u"ShareGotoUrl"), fallback);
    });
}

QList<AddressRule> ECWebViewController::steps()
{
    using GameSteps::step;
    const QString coins = u"pGold="_s;
    return {GameSteps::groupChat(this),
            sharedGame(u"/Ggl/Card?Title="_s, {40, 444}, u"刮刮乐"_s),
            sharedGame(u"/lottery/WholePage"_s, {220, 210}, u"抽奖"_s),
            step(Address::contains(coins),
                 [this, coins](const PageNavigation &wish) {
                     // Takes what stands between the first "pGold=" and the next one or the end:
                     // an address ending in "pGold=15" gives "15", and the badge reads "+15".
                     showTheCoinView(wish.address.section(coins, 1, 1));
                 }),
            step({}, [this](const PageNavigation &wish) { m_marks.note(wish.address); }),
            {.test = Address::contains(u"ErrorFrameContent"_s),
             .action = [this](const PageNavigation &) { leaveWith({}); }}};
}

// The first of them settles place and topic, until the reader goes back.
AddressRule ECWebViewController::sharedGame(const QString &path, const QPointF &place, const QString &title)
{
    return GameSteps::step(GameAddress::onGameHost(path), [this, place, title](const PageNavigation &) {
        if (m_sharePlace) return;
        m_sharePlace = place;
        m_shareTitle = title;
    });
}

// The page has drawn the word; what is tapped follows it.
void ECWebViewController::layShareButton()
{
    if (!m_sharebutton) return;
    constexpr double raised = 60;
    const QPointF scrolled(0, raised + page()->scrollOffset());
    // A word at (40, 444) gets its button at (40, 448) while the page is not scrolled. Scrolled by
    // 420 the button would begin at 28, so only the 4 points below the area's upper edge at 64
    // remain; from 424 on nothing is left and it is hidden.
    const QRectF place =
        QRectF(pageArea.topLeft() + *m_sharePlace - scrolled, shareSize).intersected(pageArea);
    m_sharebutton->setHidden(place.isEmpty());
    if (!place.isEmpty()) m_sharebutton->setFrame(place);
}

void ECWebViewController::pageCame(const QString &address)
{
    if (std::exchange(m_isStarting, false)) m_GoBackUrl = address; // it may have led elsewhere
    if (m_type == u"1") {
        const QString named = GameAddress::titleIn(address);
        nav()->setTitle(named.isNull() ? title() : named);
    }
    // The place is settled when an address is asked for, the button made only after a load. It
    // starts out as large as the whole page area, so layShareButton must follow at once to cut it
    // down to the word.
    if (m_sharePlace && !m_sharebutton)
        addChild(m_sharebutton = new TapArea(u"分享"_s, pageArea, [this] { clickToShare(); }));
    layShareButton();
}

void ECWebViewController::showTheCoinView(const QString &coins)
{
    // While one badge is there a further one is dropped. The pointer becomes null by itself when
    // the badge is destroyed, which lets the next one appear.
    if (m_coin_View) return;
    addChild(m_coin_View = new CoinBadge(coins));
    Clock::after(badgeTime, m_coin_View, [this] { removeChild(m_coin_View, ScreenList::Slide::Fade); });
}

AppShareObject ECWebViewController::shareOffer() const
{
    return {.shareContent = u"快来玩#刮刮乐#，金币送不停，还有Iphone5s、Ipad air等你拿！"_s + m_ShareURL,
            .shareTopic = m_shareTitle,
            .shareGotoUrl = m_ShareURL,
            .shareIcon = m_task.m_Item3};
}

void ECWebViewController::popToSupperViewControll()
{
    if (m_sharebutton) removeChild(std::exchange(m_sharebutton, nullptr));
    m_sharePlace.reset();
    m_share.shareAppCancelClick();
    const QString shown = page()->address();
    // The order of the checks decides: a noted error leaves without news, an empty or blank page
    // asks only for the menu, and a page further on leads back to the task's start. Only from that
    // start, or without a history to go back in, is earnFinished posted as well.
    if (m_marks.notifyError) return leaveWith({});
    if (shown.isEmpty() || GameAddress::isBlank()(shown)) return leaveWith({Notifications::showMenu});
    if (page()->canGoBack() && shown != m_GoBackUrl) return createTheWebView();
    leaveWith({Notifications::earnFinished, Notifications::showMenu});
}

void ECWebViewController::leaveWith(std::initializer_list<NotificationName> news)
{
    // The mark is set before the news is posted, so that a listener which brings about another
    // departure finds the screen already left.
    if (std::exchange(m_hasLeft, true)) return;
    for (const NotificationName name : news) NotificationCenter::instance().post(name);
    leave();
}

void ECWebViewController::viewDidDisappear() { WebProfile::switchCacheOff(); }

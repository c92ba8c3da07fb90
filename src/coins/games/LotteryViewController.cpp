/*
 * Fits the common game screen to the lottery's three hosts: which buttons the bar has, what title
 * it shows and how the reader gets out. The constructor takes the base's description, adds its own
 * rules and callbacks, and hands it over as a whole. Every way out ends in leaveBy, which lets
 * only the first one through.
 */
#include "LotteryViewController.h"

#include "GameAddress.h"

#include <core/state/Notifications.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/screens/NavigationController.h>

namespace {

GameScreen::Manner lotteryManner(LotteryHost host, const QColor &color)
{
    // Only under the menu bar does the screen keep room at the bottom for the menu.
    return {.color = color,
            .abandonQuestion = u"是否确认放弃支付?"_s,
            .sharesPagePicture = true,
            .bottomRoom = host == LotteryHost::MenuBar ? MenuPlace::menuHeight : 0};
}

} // namespace

LotteryViewController::LotteryViewController(LotteryHost host, const QColor &color,
                                             std::function<void()> leave)
    : GameScreen(lotteryManner(host, color)), m_host(host), m_leave(std::move(leave))
{
    // Back starts hidden under the menu bar; dressBar shows it once a page other than the list has
    // been noted.
    const CustomNav::Button backButton{.action = [this] { popToSupperViewControll(); },
                                       .hidden = host == LotteryHost::MenuBar};
    const CustomNav::Button closeButton{
        host == LotteryHost::BehindMore ? [this] { askHost(); } : CustomNav::Action(), u"关闭"_s};
    WebDescription description = gameDescription();
    description.nav = CustomNav::menuCommonCustomNav(title(), this, backButton, closeButton);
    // Added after the rules of the base, which keep their places in front.
    description.rules += errorSteps();
    description.afterLoad = [this](const QString &address) { pageCame(address); };
    description.afterNoLoad = [this](const LoadEnd &) { dressBar(); };
    description.close = [this] { popOut(); };
    describe(description);
}

QList<AddressRule> LotteryViewController::errorSteps()
{
    const auto note = [this](const PageNavigation &wish) { m_marks.note(wish.address); };
    // The first step notes the address and leaves the verdict open, so the error rule behind it
    // still gets its turn.
    return {GameSteps::step({}, note),
            {.test = Address::contains(u"ErrorFrameContent"_s),
             .action = [this](const PageNavigation &) { leaveAfterError(); }}};
}

void LotteryViewController::pageCame(const QString &address)
{
    const QString named = m_type == u"1" ? GameAddress::titleIn(address) : QString();
    // Null means that no title applies, and the screen's own stands in. A title that is named but
    // empty counts as named.
    nav()->setTitle(named.isNull() ? title() : named);
    dressBar();
}

// From the list of the menu bar's own screen only the menu leads away.
void LotteryViewController::dressBar()
{
    if (m_host == LotteryHost::MenuBar) nav()->part(CustomNav::Back)->setHidden(m_marks.ListError);
}

void LotteryViewController::leaveFromList() { m_host == LotteryHost::BehindMore ? askHost() : popOut(); }

void LotteryViewController::askHost() { leaveBy(m_leave); }

void LotteryViewController::popOut()
{
    const NavigationController *navigation = navigationController();
    // The root of a navigation has nothing beneath it to return to, so it goes by the host's way
    // like a screen without navigation.
    const bool isPushed = navigation && navigation->root() != this;
    leaveBy(isPushed ? std::function<void()>() : m_leave);
}

void LotteryViewController::leaveBy(std::function<void()> way)
{
    // The mark is never reset: a screen leaves once, and its news goes out once.
    if (std::exchange(m_hasLeft, true)) return;
    for (const NotificationName news : {Notifications::showMenu, Notifications::earnGoldFinish})
        NotificationCenter::instance().post(news);
    // An empty way falls back to the screen's own leave(), which serves pushed screens and hosts
    // that gave none.
    way ? way() : leave();
}

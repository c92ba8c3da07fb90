/*
 * Splits one list of menus between the bar at the bottom and the list over the window, and answers
 * taps in both: the tapped entry loses its point, its screen is opened, and then the delegate is
 * told. The bar's MoreList entry mirrors whether anything in the list is pointed, so code that
 * changes the list's points must call followPoints() afterwards.
 */
#include "ZVMenuConfiguration.h"

#include "ZVMenuCommonViewController.h"

#include <kit/Bundle.h>

namespace {

constexpr QRectF barFrame(0, 519, 320, 49), listFrame(0, 0, 320, 519);

// Turns null if the object is deleted, so that the next call makes a new one.
QPointer<ZVMenuConfiguration> shared;

QList<ZVMenu> shippedMenus()
{
    const QVariantMap list = Bundle::propertyList(QStringLiteral("ZVMCOne.plist"));
    return ZVMenu::listFrom(list.value(QStringLiteral("menus")));
}

QList<ZVMenu> ofLevel(bool overWindow, const QList<ZVMenu> &menus)
{
    QList<ZVMenu> chosen;
    // The list over the window needs no home and so counts as having one from the start.
    bool hasHome = overWindow;
    for (const ZVMenu &menu : menus) {
        if (menu.isOverWindow() == overWindow) chosen.append(menu);
        hasHome = hasHome || menu.type == ZVMenu::Home;
    }
    // Whatever the list says, there is a way home.
    if (!hasHome) chosen.prepend(ZVMenu::home());
    return chosen;
}

} // namespace

ZVMenuConfiguration *ZVMenuConfiguration::sharedZVMenuConfiguration()
{
    if (!shared) shared = new ZVMenuConfiguration(shippedMenus());
    return shared;
}

ZVMenuConfiguration::ZVMenuConfiguration(const QList<ZVMenu> &menus)
    : m_bar(QStringLiteral("News/Frame/MainMenuView.qml"), ofLevel(false, menus), this),
      m_more(QStringLiteral("News/Frame/MoreMenuView.qml"), ofLevel(true, menus), this)
{
    m_bar.setFrame(barFrame);
    m_more.setFrame(listFrame);
    m_more.setTitle(m_bar.menu(m_bar.rowOf(ZVMenu::MoreList)).title);
    connect(&m_bar, &MenuViewController::chosen, this, &ZVMenuConfiguration::choose);
    connect(&m_more, &MenuViewController::chosen, this, &ZVMenuConfiguration::chooseCell);
}

void ZVMenuConfiguration::customFaceStyle(int style)
{
    // Styles 2, 3 and 4 are kept and anything else falls back to 1, so 7 gives "1".
    m_faceStyle = QString::number(style >= 2 && style <= 4 ? style : 1);
}

void ZVMenuConfiguration::showOrHiddenMenuView(int hidden)
{
    if (hidden == 0 || hidden == 1) m_bar.setHidden(hidden == 1);
}

void ZVMenuConfiguration::choose(int row)
{
    const ZVMenu menu = m_bar.menu(row);
    // Home is exempt: a second tap on it opens it again.
    const bool isOpen = row == m_bar.current() && menu.type != ZVMenu::Home;
    if (menu.type == ZVMenu::Unknown || isOpen) return; // what the reader does there goes on
    m_bar.point(menu.type, false);
    // An entry that leads to another app leaves the mark on the bar and the open list as they are,
    // since the reader comes back to them.
    if (!ZVMenuCommonViewController::opensElsewhere(menu)) {
        m_bar.setCurrent(row);
        m_more.leaveCarrier();
    }
    ZVMenuCommonViewController::open(menu);
    if (m_delegate) m_delegate->menuTabBarDidSelected(menu);
}

void ZVMenuConfiguration::chooseCell(int row)
{
    const ZVMenu menu = m_more.menu(row);
    m_more.point(menu.type, false);
    followPoints();
    ZVMenuCommonViewController::open(menu);
    if (m_delegate) m_delegate->menuCellDidSelected(menu);
}

void ZVMenuConfiguration::ZVMCShowOrHiddenSubSquareAlertPoint(bool hidden)
{
    m_more.point(ZVMenu::Square, !hidden);
    followPoints();
}

void ZVMenuConfiguration::point(ZVMenu::Type type, bool shown)
{
    m_bar.point(type, shown);
    m_more.point(type, shown);
    followPoints();
}

void ZVMenuConfiguration::followPoints() { m_bar.point(ZVMenu::MoreList, m_more.isPointed()); }

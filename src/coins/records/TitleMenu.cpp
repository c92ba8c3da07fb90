/*
 * Builds the two rows of the menu and lays it over the window or takes it away. Opening and
 * closing both run through setOpen(), which keeps the bar in step with m_isOpen.
 */
#include "TitleMenu.h"

#include <kit/device/Device.h>
#include <kit/screens/PhoneWindow.h>

TitleMenu::TitleMenu(Place here, double rowHeight, CustomNav *nav, ViewController *screen,
                     std::function<void(Place)> chosen)
    : ViewController(u"News/Coins/TitleMenuView.qml"_s, screen), m_rowHeight(rowHeight), m_nav(nav),
      m_chosen(std::move(chosen))
{
    // The rows must stand in the order of Place, because choose() turns the row's number straight
    // into one.
    m_rows.replace({{u"我的金币"_s, u"table-coin"_s, here == Coins},
                    {u"收支记录"_s, u"table-record"_s, here == Records}});
    constexpr int barHeight = 64;
    // Only the top edge moves: a screen 568 high leaves a frame of 504 below the bar.
    setFrame(QRectF({}, Device::values().screen).adjusted(0, barHeight, 0, 0));
    connect(screen, &ViewController::appearedChanged, this, [this, screen] {
        if (!screen->hasAppeared()) close();
    });
}

void TitleMenu::choose(int row)
{
    if (m_isOpen) m_chosen(Place(row));
}

void TitleMenu::setOpen(bool open)
{
    PhoneWindow *window = PhoneWindow::key();
    // Without a window nothing changes, so the bar is not locked for a menu that cannot be seen.
    if (m_isOpen == open || !window) return;
    m_isOpen = open;
    m_nav->part(CustomNav::Title)->setSelected(open);
    m_nav->setBackEnabled(!open);
    open ? window->lay(this) : leaveCarrier();
}

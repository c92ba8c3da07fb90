#include "TableScreen.h"

#include <kit/screens/NavigationController.h>

TableScreen::TableScreen(const QString &title, const TableStyle &style)
    : ViewController(u"News/Profile/TableScreenView.qml"_s), m_nav(barWithWayBack(title, this)),
      m_table(style, this)
{
    setTitle(title);
}

CustomNav *barWithWayBack(const QString &title, ViewController *screen)
{
    return CustomNav::moreDetailCustomNav(title, screen, u"top-fanhuinew"_s,
                                          [screen] { popIfTopmost(screen); });
}

void popIfTopmost(ViewController *screen)
{
    NavigationController *navigation = screen->navigationController();
    if (navigation && navigation->top() == screen) navigation->pop();
}

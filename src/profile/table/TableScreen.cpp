/*
 * Joins a bar with a way back and a grouped table.
 */
#include "TableScreen.h"

TableScreen::TableScreen(const QString &title, const TableStyle &style)
    : ViewController(u"News/Profile/TableScreenView.qml"_s), m_nav(barWithWayBack(title, this)),
      m_table(style, this)
{
    setTitle(title);
}

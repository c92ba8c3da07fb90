/*
 * Keeps the entries in a list model beside the number of the open row, and finds or marks them by
 * type.
 */
#include "MenuViewController.h"

#include <algorithm>

MenuViewController::MenuViewController(const QString &viewFile, const QList<ZVMenu> &menus, QObject *keeper)
    : ViewController(viewFile, keeper)
{
    m_menus.replace(menus);
}

void MenuViewController::setCurrent(int row)
{
    // The new row is already stored when the signal goes out, and setting the same row again sends
    // none.
    if (std::exchange(m_current, row) != row) Q_EMIT currentChanged();
}

int MenuViewController::rowOf(qint64 type) const
{
    for (int row = 0; row < m_menus.count(); ++row)
        if (m_menus.at(row).type == type) return row;
    return -1;
}

void MenuViewController::point(qint64 type, bool shown)
{
    for (int row = 0; row < m_menus.count(); ++row) {
        ZVMenu menu = m_menus.at(row);
        if (menu.type != type || menu.pointed == shown) continue;
        menu.pointed = shown;
        // The entry above is a copy, so the change reaches the list only through set.
        m_menus.set(row, menu);
    }
}

bool MenuViewController::isPointed() const
{
    const QList<ZVMenu> &menus = m_menus.records();
    return std::any_of(menus.begin(), menus.end(), [](const ZVMenu &menu) { return menu.pointed; });
}

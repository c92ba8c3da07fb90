/*
 * Links the list of columns in the side drawer with the pages in the centre. The one columns
 * object is handed by reference to the root screen, so drawer and homes see the same choice. A
 * choice, or a new list in the drawer layout, goes through show(), which sets the row and then
 * tells the root which column to display.
 */
#include "LeftRootViewController.h"

#include "HomeLayout.h"

#include <core/Toasts.h>
#include <kit/DrawerController.h>

LeftRootViewController::LeftRootViewController(QObject *parent)
    : ViewController(QStringLiteral("News/Frame/LeftRootView.qml"), parent), m_columns(this)
{
    connect(&m_columns, &FirstLevelColumns::changed, this, &LeftRootViewController::columnsChanged);
    connect(&m_columns, &FirstLevelColumns::currentChanged, this, &LeftRootViewController::currentChanged);
}

RootViewController *LeftRootViewController::rootViewController()
{
    // Made on first use, and made again if the earlier screen has been destroyed, since the
    // pointer turns null with it.
    if (!m_root) m_root = new RootViewController(m_columns);
    return m_root;
}

NavigationController *LeftRootViewController::navRootController()
{
    if (!m_navigation) m_navigation = new NavigationController(rootViewController(), this);
    return m_navigation;
}

ViewController *LeftRootViewController::menuHost()
{
    switch (HomeLayout::present()) {
    case HomeLayout::Grid:
        return rootViewController()->nineGrid();
    case HomeLayout::Community:
        return rootViewController()->community();
    default:
        return navRootController();
    }
}

void LeftRootViewController::viewDidLoad() { Toasts::showGold(true); }

void LeftRootViewController::columnsChanged()
{
    // With a drawer there is always one column open.
    if (HomeLayout::present() != HomeLayout::Drawer || m_columns.count() == 0) return;
    // Without a choice, -1 becomes row 0, while a chosen row 3 stays 3. Showing it again also
    // hands the pages the part from the new list.
    show(qMax(0, m_columns.current()));
}

void LeftRootViewController::choose(int row)
{
    show(row);
    // Outside a drawer the cast gives null and there is nothing to close.
    if (auto *drawer = qobject_cast<DrawerController *>(parentController())) drawer->close();
}

void LeftRootViewController::show(int row)
{
    // The row has to be set first, because the next line asks for the current column.
    m_columns.setCurrent(row);
    rootViewController()->showColumn(partCurIndex());
}

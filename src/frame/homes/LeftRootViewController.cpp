/*
 * Ties the shared columns to the drawer and to the tab root, both of which are made when first
 * needed. A new list of columns or a choice in the drawer ends in showCurrentColumn() of the root,
 * which puts the pages on the current column.
 */
#include "LeftRootViewController.h"

#include "HomeLayout.h"

#include <core/widgets/notices/Toasts.h>
#include <kit/screens/DrawerController.h>

LeftRootViewController::LeftRootViewController(QObject *parent)
    : ViewController(u"News/Frame/LeftRootView.qml"_s, parent), m_columns(this)
{
    connect(&m_columns, &FirstLevelColumns::changed, this, &LeftRootViewController::columnsChanged);
    connect(&m_columns, &FirstLevelColumns::currentChanged, this, &LeftRootViewController::currentChanged);
}

RootViewController *LeftRootViewController::rootViewController()
{
    if (!m_root) m_root = new RootViewController(m_columns);
    return m_root;
}

NavigationController *LeftRootViewController::navRootController()
{
    if (!m_navigation) m_navigation = new NavigationController(rootViewController(), this);
    return m_navigation;
}

void LeftRootViewController::viewDidLoad() { Toasts::showGold(true); }

void LeftRootViewController::columnsChanged()
{
    // The other homes show their columns side by side and may have none chosen.
    if (HomeLayout::present() != HomeLayout::Drawer) return;
    // With a drawer there is always one column open.
    if (m_columns.current() < 0 && m_columns.count() > 0) m_columns.setCurrent(0);
    rootViewController()->showCurrentColumn();
}

void LeftRootViewController::choose(int row)
{
    m_columns.choose(row);
    rootViewController()->showCurrentColumn();
    // The cast gives null when the parent is no drawer or there is none, and then nothing is
    // closed.
    if (auto *drawer = qobject_cast<DrawerController *>(parentController())) drawer->close();
}

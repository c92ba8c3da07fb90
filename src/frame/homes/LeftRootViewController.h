#pragma once

#include "RootViewController.h"

#include <frame/columns/FirstLevelColumns.h>
#include <kit/screens/NavigationController.h>

// The first-level columns in the side drawer, and the keeper of everything that stands at home.
class LeftRootViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *columns READ columns CONSTANT)
    Q_PROPERTY(int current READ current NOTIFY currentChanged)
public:
    explicit LeftRootViewController(QObject *parent = nullptr);

    RootViewController *rootViewController();
    // The centre of the drawer: a navigation without a bar around the tab root.
    NavigationController *navRootController();
    // The first-level column that is shown.
    Part partCurIndex() const { return m_columns.currentPart(); }

    QAbstractItemModel *columns() { return m_columns.cells(); }
    int current() const { return m_columns.current(); }
    // Shows the column's pages and closes the drawer.
    Q_INVOKABLE void choose(int row);

    // Shows the stored columns at once and asks for the present ones.
    void load() { m_columns.load(); }

Q_SIGNALS:
    void currentChanged();

protected:
    void viewDidLoad() override;

private:
    void columnsChanged();

    FirstLevelColumns m_columns;
    QPointer<NavigationController> m_navigation;
    QPointer<RootViewController> m_root;
};

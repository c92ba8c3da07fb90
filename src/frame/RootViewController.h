#pragma once

#include "ColumnHomeViewController.h"
#include "MenuViewController.h"

#include <core/Doors.h>

// The tab root: the app's home, and the reader's own page beside it. The main menu covers its tab bar; while
// the menu is hidden, the bar takes its place.
class RootViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(bool failed READ hasFailed NOTIFY failedChanged)
public:
    explicit RootViewController(FirstLevelColumns &columns);

    // The homes of the layouts without a drawer, made on first use.
    ColumnHomeViewController *nineGrid();
    ColumnHomeViewController *community();
    MenuViewController *tabBar() { return &m_tabBar; }

    // Shows the pages of a first-level column.
    void showColumn(const Part &firstLevel);

    // There are no columns to show.
    bool hasFailed() const { return m_columns.hasFailed(); }
    Q_INVOKABLE void tryAgain() { m_columns.load(); }

Q_SIGNALS:
    void failedChanged();

protected:
    void viewWillAppear() override;

private:
    ViewController *homeScreen();
    ViewController *screenOf(const ZVMenu &tab);
    void chooseTab(int row);
    void showCoinMark(bool shown);

    FirstLevelColumns &m_columns;
    MenuViewController m_tabBar;
    QPointer<ColumnPager> m_pager;
    QPointer<ColumnHomeViewController> m_nineGrid;
    QPointer<ColumnHomeViewController> m_community;
    QPointer<MorePage> m_morePage;
    QPointer<ViewController> m_shown;
    bool m_isLink = false;
};

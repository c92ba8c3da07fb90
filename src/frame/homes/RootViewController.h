#pragma once

#include "ColumnHomeViewController.h"

#include <core/doors/ProfileDoors.h>
#include <core/doors/ReadingDoors.h>
#include <frame/menu/MenuViewController.h>

// The tab root: the app's home, and the reader's own page beside it. The main menu stands in the place of its
// tab bar, which only an app without a menu shows.
class RootViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(bool waiting READ isWaiting NOTIFY faceChanged)
    Q_PROPERTY(QString trouble READ trouble NOTIFY faceChanged)
public:
    explicit RootViewController(FirstLevelColumns &columns);

    // The homes of the layouts without a drawer, made on first use.
    ColumnHomeViewController *nineGrid();
    ColumnHomeViewController *community();
    void chooseHomeTab() { chooseTab(m_tabBar.rowOf(ZVMenu::Home)); }
    // The reader's own page, while its tab is the chosen one.
    MorePage *shownMorePage() const { return qobject_cast<MorePage *>(m_shown); }

    // The screen at home on which the main menu stands, and with which it slides away under a pushed one.
    ViewController *menuHost();
    // Shows the pages of the chosen first-level column.
    void showCurrentColumn();

    // While there are no columns to show: they are on their way, or the words that say why not.
    bool isWaiting() const { return lacksColumns() && m_columns.state() == FirstLevelColumns::State::Asking; }
    QString trouble() const;
    Q_INVOKABLE void tryAgain() { m_columns.ask(); }

Q_SIGNALS:
    void faceChanged();

protected:
    void viewWillAppear() override { fitMenuToColumn(); }

private:
    ViewController *homeScreen();
    ViewController *screenOf(const ZVMenu &tab);
    ViewController *coinHome();
    ViewController *shop(const ZVMenu &tab);
    void chooseTab(int row);
    void showCoinMark(bool shown);
    bool lacksColumns() const;
    void fitMenuToColumn();
    void fitPagesToMenu();

    FirstLevelColumns &m_columns;
    MenuViewController m_tabBar;
    QPointer<ColumnPager> m_pager;
    QPointer<ColumnHomeViewController> m_nineGrid;
    QPointer<ColumnHomeViewController> m_community;
    QPointer<MorePage> m_morePage;
    QPointer<ViewController> m_coinHome;
    QPointer<ViewController> m_shop;
    QPointer<ViewController> m_shown;
};

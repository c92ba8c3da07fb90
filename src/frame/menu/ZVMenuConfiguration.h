#pragma once

#include "MenuViewController.h"

#include <QColor>

// What the app does when an entry of the menu was chosen, after the menu itself has opened it.
class ZVMenuDelegate
{
public:
    virtual ~ZVMenuDelegate() = default;
    virtual void menuTabBarDidSelected(const ZVMenu &menu) = 0;
    virtual void menuCellDidSelected(const ZVMenu &menu) = 0;
};

// The main menu: its entries, its two views, and the points that tell of something new. Made on first use;
// once it is deleted the next use makes a new one, as after a start.
class ZVMenuConfiguration : public QObject
{
    Q_OBJECT
public:
    static ZVMenuConfiguration *sharedZVMenuConfiguration();
    // Makes the shared menu from other entries than those of ZVMCOne.plist. Those of level 0 make the bar,
    // the others the list behind 更多.
    static ZVMenuConfiguration *configure(const QList<ZVMenu> &menus);

    // The colour of the chat's bars.
    void setDiscoverNavColor(const QColor &color) { m_color = color; }
    QColor discoverNavColor() const { return m_color; }
    void customFaceStyle(int style);
    QString faceStyle() const { return m_faceStyle; }
    void setDelegate(ZVMenuDelegate *delegate) { m_delegate = delegate; }

    // Without entries for the bar the app has no menu, and its tab bar shows instead.
    bool hasMainMenu() const { return m_bar.count() > 0; }
    // The bar: one view, moved from host to host.
    MenuViewController *getMainMenuView() { return &m_bar; }
    // The list behind 更多; none when the menu has no such entry.
    MenuViewController *getMoreMenuView() { return m_bar.rowOf(ZVMenu::MoreList) < 0 ? nullptr : &m_more; }

    // As if the reader had tapped the home entry.
    void selectedHome() { choose(m_bar.rowOf(ZVMenu::Home)); }
    // 1 hides the bar, 0 shows it; anything else leaves it. A bar under another screen is out of sight
    // already: it stays as it is, to leave and return together with its host. Below the list behind 更多 it
    // stays too, whatever opens under that list.
    void showOrHiddenMenuView(int hidden);

    // The points: true hides. This one stands at 我的; 更多 has one while an entry behind it has.
    void showorHiddenMoreAlertPoint(bool hidden) { point(ZVMenu::MorePage, !hidden); }
    void showorHiddenChatYellowPoint(bool hidden) { point(ZVMenu::Chat, !hidden); }
    // On the entry for the coins' home; on the lottery's only in a menu without one.
    void showorHiddenGoldPoint(bool hidden);
    // On the square's entry in the bar, and on that behind 更多.
    void showorHiddenSquareAlertPoint(bool hidden) { m_bar.point(ZVMenu::Square, !hidden); }
    void ZVMCShowOrHiddenSubSquareAlertPoint(bool hidden);

private:
    explicit ZVMenuConfiguration(const QList<ZVMenu> &menus);
    void choose(int row);
    void chooseCell(int row);
    void point(qint64 type, bool shown);
    void followPoints();

    QColor m_color;
    QString m_faceStyle = u"1"_s;
    ZVMenuDelegate *m_delegate = nullptr;
    MenuViewController m_bar;
    MenuViewController m_more;
};

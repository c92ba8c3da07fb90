#pragma once

#include <QObject>
#include <frame/menu/ZVMenuConfiguration.h>
#include <optional>

class AppDelegate;

// What the main menu's entries and the screens behind them do with the window, and the way back home.
class MenuEvents : public QObject, public ZVMenuDelegate
{
    Q_OBJECT
public:
    explicit MenuEvents(AppDelegate &app);

    // Puts the menu on the home screen, when the window is made.
    void showMenu();
    void backToHome();

    void menuTabBarDidSelected(const ZVMenu &menu) override;
    void menuCellDidSelected(const ZVMenu &menu) override;

private:
    void placeMenu();
    void home();
    void layMenuOverWindow();
    void backToDiscover();
    void showHome();
    void ZVLoginViewBackToSuperView();
    void ZVLoginCallBack();
    bool waitsForLottery() const { return m_selectedMenu && m_selectedMenu->type == ZVMenu::Lottery; }

    AppDelegate &m_app;
    std::optional<ZVMenu> m_selectedMenu; // the last one of the bar
};

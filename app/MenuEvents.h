#pragma once

#include <QObject>

class AppDelegate;

// What the main menu's items and the screens behind them do with the window, and the way back home.
class MenuEvents : public QObject
{
    Q_OBJECT
public:
    explicit MenuEvents(AppDelegate &app);

private:
    AppDelegate &m_app;
};

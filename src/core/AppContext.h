#pragma once

#include <QPointer>
#include <QString>
#include <kit/NavigationController.h>

// Where the reader is in the app: shared by the menu, the screens that it opens, and what arrives from
// outside.
struct AppContext
{
    int whereChat = 0; // 1: the chat was opened from the menu bar, 2: from the "more" list
    int position = 0;  // 1 while the chat is the window's root
    int currentPageLocation =
        0; // 5 the "more" page, 11 the square from the menu bar, 12 from the "more" list
    QPointer<NavigationController> navCtl; // of the menu item's screen that lies over the window
    int isNewLogin =
        0; // article alerts: 0 rest after the start, 1 may show, 3 rest after a login, 4 after a logout
    QString fontSize = QStringLiteral("middle");

    static AppContext &shared();
};

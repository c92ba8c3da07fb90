#pragma once

#include <QPointer>
#include <QString>
#include <kit/screens/NavigationController.h>

// Where the reader is in the app: shared by the menu, the screens that it opens, and what arrives from
// outside.
struct AppContext
{
    enum ChatOrigin { NoChat = 0, ChatFromBar = 1, ChatFromList = 2 };
    enum Position { OtherRoot = 0, ChatIsRoot = 1 };
    enum Page { Elsewhere = 0, OnMorePage = 5, SquareFromBar = 11, SquareFromList = 12 };
    // Pushed articles raise no alert for a minute after the start, a login and a logout.
    enum AlertGate { QuietAfterStart = 0, AlertsAllowed = 1, QuietAfterLogin = 3, QuietAfterLogout = 4 };

    ChatOrigin whereChat = NoChat;
    Position position = OtherRoot;
    Page currentPageLocation = Elsewhere;
    AlertGate isNewLogin = QuietAfterStart;
    QPointer<NavigationController> navCtl; // of the menu item's screen that lies over the window
    QString fontSize = u"middle"_s;

    static AppContext &shared();
};

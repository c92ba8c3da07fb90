#pragma once

#include "GameScreen.h"

// The lottery to which the reader was invited at the start of the app, in a navigation of its own over the
// window.
class ActivityViewController : public GameScreen
{
    Q_OBJECT
public:
    // The address tells who plays: it is made anew for each load.
    explicit ActivityViewController(std::function<QString()> address);

    void repeatCreateWebView() { createTheWebView(); }
    void finishBtnClicked() { close(); }
    // "My account", or the login, in the colours of the coins.
    static void clickToLogin();
};

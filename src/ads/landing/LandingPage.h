#pragma once

#include <QColor>
#include <QString>
#include <functional>

class ViewController;

// What a landing page is opened with.
struct Landing
{
    QString url;
    QColor themeColor = {};
    bool isWrc = false;      // a white bar with black words, whatever the colour
    bool isRedBonus = false; // titled "红包" in place of "推广"
    QString title = {};      // in place of either
    // Reports the click and shows what it has earned. Called once, five seconds after the first page has
    // come, also when the landing page has been closed by then: then without it. None: nothing is reported.
    std::function<void(ViewController *page)> reportClick = {};
};

// Lays the page over the window, in a navigation of its own, and returns the page. It closes itself.
ViewController *presentLandingPage(const Landing &landing, bool animated = false);

#pragma once

#include <QColor>
#include <QQmlEngine>
#include <core/web/rules/AddressRule.h>
#include <variant>

class CustomNav;

namespace WebBar {
Q_NAMESPACE
QML_ELEMENT

enum Kind {
    Top,       // a navigation bar
    Bottom,    // back, forward and "完成"
    DoneFirst, // at the bottom too, over the page: "完成" at the left, and only the arrows that lead
               // somewhere
    None,
};
Q_ENUM_NS(Kind)

} // namespace WebBar

// What the reader sees while a page is on its way.
struct WebWaiting
{
    enum Sign { Never, FirstLoad, EachLoad };

    Sign sign = Never;
    QString text = u"加载中..."_s;
    bool progressLine = false;
};

// What becomes of a load that fails. One that was stopped, replaced or refused has not failed, nor has a
// download.
struct WebFailure
{
    enum Face {
        Nothing,       // the page that is shown stays; before the first has come, as TapToRetry
        TapToRetry,    // the text lies over the page, and a tap loads it again
        AlertAndClose, // the text is an alert, after which the screen closes
    };

    Face face = Nothing;
    QString text = u"数据加载失败啦！点击页面刷新"_s;
    QString title = {};  // of the alert
    QString button = {}; // of the alert; with TapToRetry, of a button below the text
    // So often between two finished loads a failed one is repeated by itself, before the face shows.
    int retries = 0;
    std::function<bool(const LoadEnd &)> isRetried = &LoadEnd::failed;
};

// What the back button does while a page whose address passes the test is shown.
struct BackRule
{
    AddressTest test;
    std::function<void()> action;
};

// An address that tells who the reader is is made anew for each load, when the session is known to be valid.
using PageRequestMaker = std::function<PageRequest()>;

// All that tells one web screen from another.
struct WebDescription
{
    WebBar::Kind bar = WebBar::Top;
    CustomNav *nav = nullptr; // of a top bar; none: the screen's title and a back button
    QColor color = {};        // of the bar, or else of the status bar and "完成"; none: the theme's
    double bottomRoom = 0;    // for the main menu, when that lies on the screen
    QString pageName = u"web page"_s;

    // Loaded with the view. None: the screen calls load() when it knows what to show.
    std::variant<std::monostate, PageRequest, PageRequestMaker> start = {};
    // Every request of the main frame to one of these hosts of the platform carries the session's credential.
    QStringList hostsWithCredential = {};
    WebWaiting waiting = {};
    WebFailure failure = {};

    QList<AddressRule> rules = {};
    // The first that passes counts. Without one, back steps through the history and then closes the screen.
    QList<BackRule> backRules = {};
    // After a page has come, and after a load has ended without one, for whatever reason.
    std::function<void(const QString &address)> afterLoad = {};
    std::function<void(const LoadEnd &)> afterNoLoad = {};
    // In place of leaving whoever shows the screen.
    std::function<void()> close = {};
};

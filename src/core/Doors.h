#pragma once

#include "News.h"
#include "Part.h"

#include <functional>
#include <kit/ViewController.h>

class WebPage;

// Whoever opened an article or a photo set and shows its row.
class ReadingOpener
{
public:
    virtual ~ReadingOpener() = default;
    // The item was read, praised or collected: its row may look different now.
    virtual void rowsChanged() = 0;
};

// How a screen was opened, and so where its back button leads.
enum class Origin {
    Pushed = 0,     // on the opener's navigation
    WindowRoot = 1, // it is the window's root: back leads home
    OverWindow = 2, // its navigation lies over the window and is removed
};

struct Reading
{
    News news;
    QString navTitle; // the column's name
    Origin origin = Origin::Pushed;
    QPointer<WebPage> contentWebView = {}; // lent by the opener, who keeps it; none: the screen makes its own
    ReadingOpener *opener = nullptr; // lives as long as the screen, or clears itself through the door below
};

// The pages of one first-level column, side by side.
class ColumnPager : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    virtual void showColumn(const Part &firstLevel) = 0;
};

// The page behind the menu item "more": the reader's own page, settings and the like.
class MorePage : public ViewController
{
    Q_OBJECT
public:
    using ViewController::ViewController;
    // Builds the rows anew.
    virtual void CombinedData(int flag) = 0;
    virtual void showAlertPoint() = 0;
};

// Where one module opens a screen or uses a service of another. Each door is filled in by the app; one that
// nobody filled leads to a notice that says so.
struct Doors
{
    std::function<ColumnPager *()> columnPager;
    std::function<ViewController *(const Reading &)> article;
    std::function<ViewController *(const Reading &)> photoSet;
    std::function<ViewController *(const QString &tag)> tagSearch;

    // The side drawer, the main menu and the way home.
    std::function<void()> toggleDrawer;
    std::function<void()> backToHome;
    std::function<void(bool hidden)> hideMainMenu;

    // The login form slides in over the given screen.
    std::function<void(ViewController *over)> login;

    // At the start of the app, in this order.
    std::function<void()> initDataCollectionCenter;
    std::function<void(const QString &weixinKey, const QString &weiboKey)> registerShareKeys;
    std::function<void()> makeChatStore;
    std::function<void()> showLaunchAdvertisements; // red envelope or lucky view, then the start page
    // The reader's own comments, opened by a push.
    std::function<ViewController *(Origin)> myComments;

    static Doors &open();
    // Goes through a door that answers nothing, when somebody filled it.
    template <typename... Arguments>
    static void pass(const std::function<void(Arguments...)> &door,
                     const std::type_identity_t<Arguments> &...arguments)
    {
        if (door) door(arguments...);
    }
    // The screen behind a door, or the notice in its place.
    template <typename... Arguments>
    static ViewController *screen(const std::function<ViewController *(Arguments...)> &door,
                                  const QString &title, const std::type_identity_t<Arguments> &...arguments)
    {
        return door ? door(arguments...) : notice(title);
    }
    // A screen with a way back that says that this part of the app is not there yet.
    static ViewController *notice(const QString &title);
};

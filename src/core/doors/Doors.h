#pragma once

#include <functional>
#include <kit/screens/ViewController.h>

// How a screen was opened, and so where its back button leads.
enum class Origin {
    Pushed = 0,     // on the opener's navigation
    WindowRoot = 1, // it is the window's root: back leads home
    OverWindow = 2, // its navigation lies over the window and is removed
    Search = 3,     // pushed by the search
};

// Where the entry stands that has opened a screen of the main menu.
enum class MenuLevel {
    Bar = 0,  // the screen is the window's root, and the bar lies on it
    List = 1, // behind "more": the screen lies over the window and leaves with Notifications::backView
};

// Where one module opens a screen or uses a service of another. The doors of a theme stand in a header of
// their own and are filled in by the app; one that nobody filled is silent, or leads to a notice that says
// so.
namespace Doors {

// A screen with a way back that says that this part of the app is not there.
ViewController *notice(const QString &title);
void sayNotThere();

// Empties the doors of every theme.
void closeAll();
void whenClosed(std::function<void()> empty);

// Goes through a door that answers nothing; silent when nobody filled it.
template <typename... Arguments>
void pass(const std::function<void(Arguments...)> &door, const std::type_identity_t<Arguments> &...arguments)
{
    if (door) door(arguments...);
}

// The same for what the reader asked for: tells when this part of the app is not there.
template <typename... Arguments>
void knock(const std::function<void(Arguments...)> &door, const std::type_identity_t<Arguments> &...arguments)
{
    door ? door(arguments...) : sayNotThere();
}

// The screen behind a door, or the notice in its place.
template <typename Screen, typename... Arguments>
ViewController *screen(const std::function<Screen *(Arguments...)> &door, const QString &title,
                       const std::type_identity_t<Arguments> &...arguments)
{
    return door ? door(arguments...) : notice(title);
}

} // namespace Doors

// The one set of a theme's doors: `ReadingDoors::open().article`.
template <typename Theme>
struct DoorsOf
{
    static Theme &open()
    {
        static Theme doors = (Doors::whenClosed([] { open() = {}; }), Theme{});
        return doors;
    }
};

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
    List = 1, // behind 更多: the screen lies over the window. MenuPlace::leave leads back from both
};

// A way into another module: the app leads it there. One that leads nowhere, as in the tests of a single
// module, does nothing and gives nothing back.
template <typename Signature>
class Door;

template <typename Result, typename... Arguments>
class Door<Result(Arguments...)> : public std::function<Result(Arguments...)>
{
    using Way = std::function<Result(Arguments...)>;

public:
    using Way::Way;

    Result operator()(Arguments... arguments) const
    {
        return *this ? Way::operator()(std::forward<Arguments>(arguments)...) : Result();
    }
};

namespace Doors {

// Shuts the doors of every theme.
void closeAll();
void whenClosed(std::function<void()> empty);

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

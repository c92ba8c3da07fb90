#pragma once

#include "Doors.h"

class AudioPlayerView;

// The side drawer, the main menu and the way home.
struct FrameDoors : DoorsOf<FrameDoors>
{
    Door<void()> toggleDrawer;
    // Makes the home the window's root, as the menu's first entry does.
    Door<void()> backToHome;
    Door<void(bool hidden)> hideMainMenu;
    // Takes the point off the menu's entry for the reader's own page.
    Door<void()> hideMorePoint;
    // The shared audio bar with its player. What its button does is posted.
    Door<AudioPlayerView *()> audioBar;
    // Lays the list behind 更多 and the bar over the window again, after a screen that had the whole of it.
    Door<void()> restoreMainMenu;
};

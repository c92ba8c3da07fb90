#pragma once

#include <core/Doors.h>

// What a tap on a news item leads to, from whichever list. Items that cost something, or that only some
// readers may see, say so and stay unread.
namespace ItemOpening {

// Pushes the article or photo set on the opener's navigation and marks the item as read.
void open(const Reading &reading, ViewController *opener);
// Plays the sound that the item offers.
void play(const News &news);

} // namespace ItemOpening

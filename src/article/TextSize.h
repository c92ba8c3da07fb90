#pragma once

#include <QString>

// The size in which the reader wants article texts: one for the whole app, kept across starts.
namespace TextSize {

enum Index { Small = 0, Middle = 1, Big = 2 };

int getSize();
// Takes the settings panel's point size: 9, 13 or 17. Any other changes nothing and counts as the middle one.
int choose(double pointSize);
// The script that scales the page's text.
QString script(int index);

} // namespace TextSize

#pragma once

#include "ZVMenu.h"

#include <core/web/screen/WebScreen.h>

// What the web pages of menu entries have in common. From the list, the screen has back and "关闭", and
// closes to the list. From the bar it leaves room for that, its back button is hidden, and it never closes.
WebDescription menuPageDescription(const ZVMenu &menu, WebScreen *screen);

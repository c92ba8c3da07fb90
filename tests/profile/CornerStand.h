#pragma once

#include "../account/FormFilling.h"
#include "SessionPhone.h"

#include <profile/more/NewMoreViewController.h>

// A new phone that shows 我的.
struct CornerPhone : SessionPhone<NewMoreViewController>
{
    NewMoreViewController *more = root;
};

using CornerStand = FormFilling<CornerPhone>;

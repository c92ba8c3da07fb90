#pragma once

#include "../account/FormFilling.h"
#include "SessionPhone.h"

#include <about/aboutViewController.h>

// A new phone that shows the about page.
using AboutStand = FormFilling<SessionPhone<aboutViewController>>;

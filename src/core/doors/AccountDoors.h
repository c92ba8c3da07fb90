#pragma once

#include "Doors.h"

// The account screens: each slides in over the given screen, or over the window when there is none.
struct AccountDoors : DoorsOf<AccountDoors>
{
    // "My account"; the login form for somebody who is not logged in.
    Door<void(ViewController *over)> accountManage;
    // For whoever is asked to log in: the same, but the form also when the platform refuses the login.
    Door<void(ViewController *over)> login;
    // The same as `login`, and `back` is called when the form's back button has closed it. That may be long
    // after the caller is gone, unless the form lies over the caller: hold it with a QPointer.
    Door<void(ViewController *over, std::function<void()> back)> loginWithBack;
    // Notifications::bindPhoneSuccess tells that it was done.
    Door<void(ViewController *over)> bindPhone;
};

#pragma once

#include "Doors.h"

// The account screens: each slides in over the given screen, or over the window when there is none.
struct AccountDoors : DoorsOf<AccountDoors>
{
    std::function<void(ViewController *over)> login;
    std::function<void(ViewController *over)> accountManage;
    std::function<void(ViewController *over)>
        bindPhone; // Notifications::bindPhoneSuccess tells that it was done
};

#pragma once

#include "Doors.h"

// The collection of behaviour data.
struct BehaviourDoors : DoorsOf<BehaviourDoors>
{
    // First of all at the start of the app.
    Door<void()> initDataCollectionCenter;
};

#pragma once

#include "Story.h"

#include <app/Wiring.h>

// Before the start: this story has the cover, the red envelope and advertisements in all their places.
inline void offerAdvertisements(Story &phone)
{
    wireModules();
    phone.platform.console("ads on");
}

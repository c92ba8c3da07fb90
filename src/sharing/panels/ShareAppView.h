#pragma once

#include "TargetSheet.h"

// The plain sheet of targets. Whoever makes it lays it over a screen and takes it away; its frame is at the
// bottom of the window until it is given another.
class ShareAppView : public TargetSheet
{
    Q_OBJECT
public:
    ShareAppView(SharingDoors::Chosen chosen, std::function<void()> cancelled);
};

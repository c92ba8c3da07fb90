/*
 * Sets up a sheet with the fixed grid, its top 290.5 above the bottom of the device's screen
 * whatever the number of target rows.
 */
#include "ShareAppView.h"

#include <kit/device/Device.h>

ShareAppView::ShareAppView(SharingDoors::Chosen chosen, std::function<void()> cancelled)
    : TargetSheet(u"News/Sharing/PlainSheetView.qml"_s, TargetGridStyle::fixed(), std::move(chosen),
                  std::move(cancelled), nullptr)
{
    setFrame({QPointF(0, Device::values().screen.height() - fullSize.height()), fullSize});
}

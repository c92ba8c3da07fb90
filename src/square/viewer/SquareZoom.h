#pragma once

#include <core/pictures/pager/ZoomRules.h>

// How the square's photos are enlarged, in the viewer and in the preview; only their reach differs.
inline ZoomRules squareZoom(const std::function<QRectF(double zoom)> &reach)
{
    return {.doubleTaps = {2, 2.5},
            .afterPinch = ZoomRules::AfterPinch::TakesNextStep,
            .held = {0.1, 10},
            .resting = {1, 10},
            .shrinkingResets = true,
            .dragsOnlyAfterPinch = true,
            .reach = reach};
}

#pragma once

#include <QList>
#include <QRectF>
#include <functional>

// How the pictures of a pager are enlarged and moved. The wheel counts as a pinch.
struct ZoomRules
{
    // What a double tap does to a picture that a pinch has left between the steps.
    enum class AfterPinch { JumpsBack, GlidesBack, TakesNextStep };
    struct Range
    {
        double least, most;
    };

    QList<double> doubleTaps{1.5}; // one after the other, and then back to 1
    AfterPinch afterPinch = AfterPinch::JumpsBack;
    Range held{1, 2};             // under the fingers
    Range resting{1, 2};          // where it settles when they let go
    bool shrinkingResets = false; // a pinch that ends smaller than it began goes back to 1
    // A picture that was enlarged by double taps alone stands still: it is not dragged, and turns no page.
    bool dragsOnlyAfterPinch = false;
    // Where on its page the middle of an enlarged picture may be dragged. Without it, as far as its edges
    // allow.
    std::function<QRectF(double zoom)> reach;
};

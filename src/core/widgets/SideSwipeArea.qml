import QtQuick

// Takes swipes to the side away from what stands in it. Unlike a DragHandler it does not see those that begin
// on something that lies over it.
MouseArea {
    readonly property real shortestSwipe: 60

    signal swipedLeft
    signal swipedRight

    drag { target: finger; axis: Drag.XAxis; threshold: 24; filterChildren: true; smoothed: false }
    onReleased: {
        const way = finger.x;
        finger.x = 0;
        if (way > shortestSwipe) swipedRight();
        if (way < -shortestSwipe) swipedLeft();
    }
    onCanceled: finger.x = 0

    Item { id: finger }
}

import QtQuick

// Lies over a list and moves it with the wheel: every notch the same distance, in a short glide, and a touch
// pad by exactly what the fingers say.
MouseArea {
    id: scroller

    required property Flickable list
    readonly property bool rolling: glide.running
    readonly property real notchDistance: 90
    // What is still to go; the list follows as it melts away.
    property real ahead: 0
    property real followed: 0

    function roll(distance: real, duration: int) {
        glide.stop();
        followed += distance;
        glide.from = followed;
        glide.duration = duration;
        glide.start();
    }

    function halt() {
        glide.stop();
        followed = 0;
        ahead = 0;
    }

    // A list guesses the heights of rows that it has not made. Once it makes them, its edge may lie further on.
    function moveTo(wanted: real) {
        for (let looks = 0; looks < 5; ++looks) {
            const first = list.originY - list.topMargin;
            const last = list.originY + list.contentHeight + list.bottomMargin - list.height;
            const place = Math.max(first, Math.min(wanted, last));
            if (place === list.contentY) return;
            list.contentY = place;
        }
    }

    acceptedButtons: Qt.NoButton
    onWheel: wheel => {
        wheel.accepted = wheel.angleDelta.y !== 0 && !list.dragging;
        if (!wheel.accepted) return;
        if (wheel.pixelDelta.y !== 0 && wheel.angleDelta.y % 120 !== 0) roll(-wheel.pixelDelta.y, 30);
        else roll(-wheel.angleDelta.y / 120 * notchDistance, 180);
    }
    onAheadChanged: {
        const step = followed - Math.round(ahead);
        if (step === 0) return;
        followed -= step;
        moveTo(list.contentY + step);
    }

    NumberAnimation { id: glide; target: scroller; property: "ahead"; to: 0; easing.type: Easing.OutCubic }
}

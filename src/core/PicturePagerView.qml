pragma ComponentBehavior: Bound

import QtQuick
import News.Core

// Shows a screen's picture pager.
Rectangle {
    id: view

    required property PicturePager pager
    readonly property int count: pager.pictures.length

    color: "black"

    ListView {
        id: list

        // Wrapping around is a long row of the same pictures, begun in its middle.
        readonly property int rounds: view.pager.wraps && view.count > 1 ? 200 : 1

        function showCurrent() {
            if (view.count === 0 || currentIndex % view.count === view.pager.currentIndex) return;
            positionViewAtIndex(view.count * Math.floor(rounds / 2) + view.pager.currentIndex, ListView.Beginning);
        }

        anchors.fill: parent
        objectName: "pictures"
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 0
        boundsBehavior: Flickable.StopAtBounds
        cacheBuffer: width
        model: view.count * rounds

        delegate: ZoomablePhoto {
            id: page

            required property int index

            width: list.width
            height: list.height
            pager: view.pager
            picture: view.pager.pictures[index % view.count]
            current: ListView.isCurrentItem
        }

        onMovementEnded: view.pager.currentIndex = currentIndex % view.count
        Component.onCompleted: showCurrent()

        Connections {
            target: view.pager

            function onCurrentIndexChanged() { list.showCurrent(); }
        }
    }
}

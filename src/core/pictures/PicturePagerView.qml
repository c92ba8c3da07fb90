pragma ComponentBehavior: Bound

import QtQuick
import News.Core

// Shows a screen's picture pager.
Rectangle {
    id: view

    required property PicturePager pager
    readonly property list<pagerPicture> pictures: pager.pictures

    color: "black"

    ListView {
        id: list

        // Wrapping around is a long row of the same pictures, begun in its middle.
        readonly property int rounds: view.pager.wraps && view.pictures.length > 1 ? 200 : 1
        // Pages without a width would all be made at once.
        readonly property int pageCount: width > 0 ? view.pictures.length * rounds : 0

        function showCurrent() {
            if (count === 0) return;
            currentIndex = view.pictures.length * Math.floor(rounds / 2) + view.pager.currentIndex;
            positionViewAtIndex(currentIndex, ListView.Beginning);
        }

        anchors.fill: parent
        objectName: "pictures"
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 0
        boundsBehavior: Flickable.StopAtBounds
        interactive: !(currentItem as ZoomablePhoto)?.pinched
        cacheBuffer: width

        delegate: ZoomablePhoto {
            required property int index

            width: list.width
            height: list.height
            pager: view.pager
            picture: view.pictures[index % view.pictures.length]
            current: ListView.isCurrentItem
        }

        onPageCountChanged: {
            model = pageCount;
            showCurrent();
        }
        onContentXChanged: view.pager.itemLaidOut()
        onMovementEnded: if (count > 0) view.pager.scrollEnded(currentIndex % view.pictures.length)

        Connections {
            target: view.pager

            function onCurrentIndexChanged() {
                if (list.currentIndex % view.pictures.length !== view.pager.currentIndex) list.showCurrent();
            }
        }
    }
    // Only watches: at its ends the list does not notice a drag. That of a zoomed picture moves the picture.
    Item {
        anchors.fill: parent

        PointHandler {
            readonly property real shortestDrag: 10
            property bool begun: false

            onActiveChanged: begun = false
            onPointChanged: {
                const sideways = point.position.x - point.pressPosition.x;
                const upright = point.position.y - point.pressPosition.y;
                const zoomed = (list.currentItem as ZoomablePhoto)?.zoom > 1 && !list.dragging;
                if (!active || begun || zoomed || !list.interactive) return;
                if (Math.abs(sideways) <= Math.max(shortestDrag, Math.abs(upright))) return;
                begun = true;
                view.pager.dragBegan(sideways);
            }
        }
    }
}

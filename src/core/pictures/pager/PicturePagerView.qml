pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// Shows a screen's picture pager. What stands in `lastPage` is the page behind the pictures, if the pager has one.
Rectangle {
    id: view

    required property PicturePager pager
    readonly property list<pagerPicture> pictures: pager.pictures
    readonly property int pages: pictures.length + (pager.hasLastPage ? 1 : 0)
    property alias lastPage: end.data

    color: "black"
    Foot.keptFree: true

    ListView {
        id: list

        // Wrapping around is a long row of the same pictures, begun in its middle.
        readonly property int rounds: view.pager.wraps && view.pages > 1 ? 200 : 1
        // Pages without a width would all be made at once.
        readonly property int pageCount: width > 0 ? view.pages * rounds : 0

        function showCurrent() {
            if (count === 0) return;
            currentIndex = view.pages * Math.floor(rounds / 2) + view.pager.currentIndex;
            positionViewAtIndex(currentIndex, ListView.Beginning);
        }

        anchors.fill: parent
        objectName: "pictures"
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 0
        boundsBehavior: Flickable.StopAtBounds
        interactive: !(currentItem as ZoomablePhoto)?.keepsPage
        cacheBuffer: width

        delegate: ZoomablePhoto {
            required property int index
            readonly property int place: index % Math.max(1, view.pages)

            width: list.width
            height: list.height
            pager: view.pager
            visible: place < view.pictures.length
            picture: view.pictures[place] ?? view.pager.noPicture
            displayed: place === view.pager.currentIndex
            current: ListView.isCurrentItem
        }

        onPageCountChanged: {
            model = pageCount;
            showCurrent();
        }
        onContentXChanged: view.pager.itemLaidOut()
        onMovementEnded: if (count > 0) view.pager.scrollEnded(currentIndex % view.pages)

        Item {
            id: end

            parent: list.contentItem
            x: list.originX + view.pictures.length * width
            width: list.width
            height: list.height
            visible: view.pager.hasLastPage
        }
        Connections {
            target: view.pager

            function onCurrentIndexChanged() {
                if (list.currentIndex % view.pages !== view.pager.currentIndex) list.showCurrent();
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
                // The glide of the drag before may not have ended.
                if (list.count > 0) view.pager.scrollTo(list.currentIndex % view.pages);
                view.pager.dragBegan(sideways);
            }
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.News

// The pages reach up to the status bar and the bars lie over them, so that no row moves when the bars go.
Rectangle {
    id: view

    required property CenterViewController controller
    // 0 with the bars in their place, 1 when only the status bar is left.
    property real hidden: controller.barsHidden ? 1 : 0

    width: 320 // from the beginning: the pages take their places by it
    color: "white"
    clip: true

    Behavior on hidden {
        NumberAnimation { duration: 200; easing.type: Easing.OutCubic }
    }

    ListView {
        id: pages

        // A neighbour slides in; the pages on the way to a distant one are not built.
        function showCurrent() {
            const wanted = view.controller.curIndex;
            if (moving || wanted === currentIndex) return;
            if (Math.abs(wanted - currentIndex) > 1) positionViewAtIndex(wanted, ListView.Beginning);
            currentIndex = wanted;
        }

        anchors { fill: parent; topMargin: statusBar.height }
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 250
        boundsBehavior: Flickable.DragOverBounds
        cacheBuffer: 0
        model: view.controller.pages
        onMovementEnded: view.controller.curIndex = currentIndex
        onDragStarted: view.controller.showBars()
        onDragEnded: if (contentX < originX - 30) view.controller.leave()
        Component.onCompleted: showCurrent()

        delegate: ViewHost {
            required property ViewController record

            width: pages.width
            height: pages.height
            controller: record
        }
    }
    Connections {
        target: view.controller

        function onShownChanged() {
            pages.forceLayout();
            pages.showCurrent();
        }
    }
    RefreshFace {
        anchors { fill: parent; topMargin: bars.height }
        refresh: view.controller.loading
        count: pages.count
    }
    MouseArea {
        id: bars

        y: -view.hidden * (height - statusBar.height)
        width: parent.width
        height: titleBar.height + strip.height
        visible: view.hidden < 1

        CustomNavBar { id: titleBar; nav: view.controller.nav }
        BarButton {
            x: 4
            y: statusBar.height
            objectName: view.controller.pushed ? "back" : "menu"
            glyph: view.controller.pushed ? "arrow_back_ios_new" : "menu"
            onTapped: view.controller.leave()
        }
        Row {
            anchors { right: parent.right; rightMargin: 4 }
            y: statusBar.height

            BarButton { objectName: "search"; glyph: "search"; onTapped: view.controller.search() }
            BarButton {
                objectName: "contribute"
                glyph: "edit_note"
                visible: view.controller.contributor
                onTapped: view.controller.contribute()
            }
        }
        ColumnStrip {
            id: strip

            y: titleBar.height
            width: parent.width
            segment: view.controller.segment
            current: pages.moving ? pages.currentIndex : view.controller.curIndex
            onChosen: index => view.controller.choose(index)
        }
    }
    Rectangle { id: statusBar; width: parent.width; height: 20; color: view.controller.nav.color }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.News

Rectangle {
    id: view

    required property CenterViewController controller

    color: "white"

    CustomNavBar { nav: view.controller.nav }
    SegmentView {
        id: segment

        y: 64
        width: parent.width
        names: view.controller.names
        current: view.controller.curIndex
        onChosen: index => view.controller.curIndex = index
    }
    ListView {
        id: pages

        anchors { fill: parent; topMargin: 64 + segment.height }
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 250
        boundsBehavior: Flickable.DragOverBounds
        clip: true
        cacheBuffer: 0
        model: view.controller.pages
        onMovementEnded: view.controller.curIndex = currentIndex
        onContentXChanged: if (dragging && contentX < originX - 60) drawerPull.restart()

        delegate: ViewHost {
            required property ViewController modelData

            width: pages.width
            height: pages.height
            controller: modelData
        }

        Connections {
            target: view.controller

            function onCurIndexChanged() { pages.currentIndex = view.controller.curIndex; }
        }
        Timer {
            id: drawerPull

            interval: 50
            onTriggered: view.controller.pulledBeyondStart()
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.News

Rectangle {
    id: view

    required property CenterViewController controller
    // 0 with the bars in their place, 1 when only the status bar's strip is left.
    property real hidden: controller.barsHidden ? 1 : 0

    color: "white"
    clip: true

    Behavior on hidden {
        NumberAnimation { duration: 350; easing.type: Easing.InOutQuad }
    }

    ListView {
        id: pages

        anchors { fill: parent; topMargin: bars.y + bars.height }
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: 250
        boundsBehavior: Flickable.DragOverBounds
        clip: true
        cacheBuffer: 0
        model: view.controller.pages
        onMovementEnded: view.controller.curIndex = currentIndex
        onDraggingChanged: if (!dragging && contentX < originX - 30) view.controller.pulledBeyondStart()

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
    }
    Item {
        id: bars

        y: -view.hidden * (height - 20)
        width: parent.width
        height: 64 + strip.height

        CustomNavBar { nav: view.controller.nav }
        BarButton {
            y: 20
            objectName: view.controller.pushed ? "back" : "menu"
            glyph: view.controller.pushed ? "arrow_back_ios_new" : "menu"
            onTapped: view.controller.leave()
        }
        BarButton {
            x: parent.width - (view.controller.contributor ? 80 : 44)
            y: 20
            objectName: "search"
            glyph: "search"
            onTapped: view.controller.search()
        }
        BarButton {
            x: parent.width - 44
            y: 20
            objectName: "contribute"
            glyph: "edit_note"
            visible: view.controller.contributor
            onTapped: view.controller.contribute()
        }
        Rectangle {
            anchors.fill: strip
            color: "#f7f8f9"

            Rectangle { anchors.bottom: parent.bottom; width: parent.width; height: 1; color: "#e2e5e8" }
        }
        ColumnStrip {
            id: strip

            y: 64
            width: parent.width
            segment: view.controller.segment
            current: view.controller.curIndex
            onChosen: index => view.controller.curIndex = index
        }
    }
    Rectangle { width: parent.width; height: 20; color: Theme.color; visible: view.hidden > 0 }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property AlbumPicker controller
    readonly property albumStyle style: controller.style

    objectName: "album"
    color: Colors.disabled

    GridView {
        id: grid

        // As many photos as fit stand from margin to margin.
        readonly property real room: view.width - 2 * x
        readonly property int columns: Math.max(2, Math.floor(room / view.style.tile.width))
        readonly property real lineGap: 10

        x: 5
        y: bar.height
        width: columns * cellWidth + 1
        height: view.height - y
        cellWidth: Math.max(view.style.tile.width, (room - view.style.tile.width) / (columns - 1))
        cellHeight: view.style.tile.height + lineGap
        topMargin: view.style.top
        bottomMargin: view.style.bottom - lineGap + Foot.room
        clip: true
        model: view.controller.tiles

        delegate: AlbumPhoto { picker: view.controller }
    }
    WheelScroller {
        anchors.fill: grid
        list: grid
    }
    LoadingSign {
        anchors { fill: parent; topMargin: bar.height }
        text: "加载中"
        shown: view.controller.loading
        patience: 200
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Frame

// The grid home: a tile a column, on the platform's picture.
Rectangle {
    id: view

    required property ColumnHomeViewController controller

    color: Colors.ground

    Picture {
        id: ground

        anchors { fill: parent; topMargin: bar.height; bottomMargin: 49 }
        visible: loaded
        address: view.controller.background
        objectName: "home picture"
    }
    GridView {
        id: grid

        // A few columns get large tiles.
        readonly property int inRow: count > 6 ? 3 : 2
        readonly property real needed: Math.ceil(count / inRow) * cellHeight + topMargin + bottomMargin

        // The tiles gather below, near the thumb, and leave the rest to the picture.
        anchors { left: ground.left; right: ground.right; bottom: ground.bottom; leftMargin: 10; rightMargin: 10 }
        height: ground.address === "" ? ground.height : Math.min(ground.height, needed)
        interactive: needed > height
        topMargin: 10
        bottomMargin: 10 + Foot.room
        cellWidth: width / inRow
        cellHeight: inRow === 2 ? 132 : 108
        clip: true
        model: view.controller.columns

        delegate: GridTile {
            required property int index

            width: grid.cellWidth
            height: grid.cellHeight
            onTapped: view.controller.open(index)
        }
    }
    HomeTitle {
        id: bar

        title: view.controller.title
    }
}

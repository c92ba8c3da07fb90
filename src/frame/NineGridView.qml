pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

// The grid home: a tile a column.
Item {
    id: view

    required property ColumnHomeViewController controller

    HomeGround {
        anchors.fill: parent
        address: view.controller.background
    }
    HomeTitle {
        id: bar

        title: view.controller.title
    }
    GridView {
        id: grid

        // A few columns get large tiles.
        readonly property int inRow: count > 6 ? 3 : 2

        anchors { fill: parent; topMargin: bar.height; bottomMargin: 49; leftMargin: 6; rightMargin: 6 }
        topMargin: 8
        bottomMargin: 8
        cellWidth: width / inRow
        cellHeight: cellWidth * (inRow === 2 ? 0.94 : 1.05)
        clip: true
        model: view.controller.columns

        delegate: GridTile {
            required property int index

            width: grid.cellWidth
            height: grid.cellHeight
            onTapped: view.controller.open(index)
        }
    }
    ChildLayer {
        anchors.fill: parent
        screens: view.controller.children
    }
}

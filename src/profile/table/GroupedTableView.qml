pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Profile

// Shows a grouped table, with room for the screen's own things above and below its rows.
Rectangle {
    id: view

    required property GroupedTable table
    property alias head: above.data
    property alias foot: below.data

    color: Colors.tableGround

    Flickable {
        anchors.fill: parent
        contentHeight: content.height
        bottomMargin: Foot.room
        clip: true
        flickableDirection: view.table.style.bounces ? Flickable.VerticalFlick : Flickable.AutoFlickIfNeeded
        boundsBehavior: view.table.style.bounces ? Flickable.DragAndOvershootBounds : Flickable.StopAtBounds

        Column {
            id: content

            width: view.width

            Column { id: above; width: view.width }
            Repeater {
                model: view.table.rows

                delegate: GroupedRow { table: view.table; width: view.width }
            }
            Column { id: below; width: view.width }
        }
    }
}

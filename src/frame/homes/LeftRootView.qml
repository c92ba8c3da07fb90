pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

// The first-level columns in the drawer.
Rectangle {
    id: view

    required property LeftRootViewController controller

    color: "#2b2f36"

    PlainText {
        x: 24
        y: 30
        width: parent.width - 2 * x
        elide: Text.ElideRight
        text: Application.displayName
        color: "white"
        font { pixelSize: 20; bold: true }
    }
    Hairline { y: 63; color: "#14ffffff" }
    ListView {
        anchors { fill: parent; topMargin: 72 }
        clip: true
        model: view.controller.columns

        delegate: Tappable {
            id: row

            required property columnCell record
            required property int index
            readonly property bool chosen: index === view.controller.current

            width: ListView.view.width
            height: 54
            color: chosen ? pressedColor : "transparent"
            pressedColor: "#1fffffff"
            pressedOpacity: 1
            objectName: "column:" + record.name
            Accessible.name: record.name
            onTapped: view.controller.choose(index)

            Rectangle {
                width: 4
                height: parent.height
                visible: row.chosen
                color: Theme.color
            }
            ColumnBadge {
                anchors.verticalCenter: parent.verticalCenter
                x: 24
                record: row.record
            }
            PlainText {
                anchors.verticalCenter: parent.verticalCenter
                x: 70
                width: parent.width - x - 36
                elide: Text.ElideRight
                text: row.record.name
                color: "white"
                font.pixelSize: 17
            }
            NewsPoint {
                anchors { right: parent.right; rightMargin: 20; verticalCenter: parent.verticalCenter }
                name: row.record.name
                visible: row.record.pointed
            }
        }
    }
}

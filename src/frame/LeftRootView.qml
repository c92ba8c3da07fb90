pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property LeftRootViewController controller

    color: "#2b2f36"

    ListView {
        anchors { fill: parent; topMargin: 64 }
        model: view.controller.columns

        delegate: Rectangle {
            id: row

            required property partRecord record
            required property int index
            readonly property bool chosen: index === view.controller.current

            width: ListView.view.width
            height: 52
            color: chosen ? "#1fffffff" : "transparent"
            objectName: "column:" + record.partName

            Rectangle {
                width: 4
                height: parent.height
                visible: row.chosen
                color: Theme.color
            }
            Text {
                anchors.verticalCenter: parent.verticalCenter
                x: 24
                text: row.record.partName
                textFormat: Text.PlainText
                color: "white"
                font.pixelSize: 17
            }
            TapHandler { onTapped: view.controller.choose(row.index) }
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Frame

// A column in the grid, in its own colours: its icon on its colour, or its picture with the name below.
Item {
    id: tile

    required property columnCell record
    readonly property bool pictured: record.style !== 0 && record.image !== ""

    signal tapped

    objectName: "column:" + record.name
    Accessible.role: Accessible.Button
    Accessible.name: record.name

    Rectangle {
        id: card

        anchors { fill: parent; margins: 5 }
        color: tile.record.ground
        scale: touch.pressed ? 0.96 : 1

        Behavior on scale {
            NumberAnimation { duration: 100 }
        }
        Picture {
            anchors { fill: parent; bottomMargin: 38 }
            visible: tile.pictured
            address: tile.pictured ? tile.record.image : ""
            ground: Qt.darker(tile.record.ground, 1.1)
        }
        Picture {
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -16 }
            width: Math.min(64, parent.width * 0.5)
            height: width
            visible: !tile.pictured
            address: tile.pictured ? "" : tile.record.icon
            ground: "transparent"
            placeholder: "article"
        }
        Text {
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 8 }
            height: 22
            text: tile.record.name
            textFormat: Text.PlainText
            color: tile.record.ink
            font { pixelSize: 16; bold: true }
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        ColumnPoint { anchors { right: parent.right; top: parent.top; margins: 8 } pointed: tile.record.pointed }
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: tile.tapped()
    }
}

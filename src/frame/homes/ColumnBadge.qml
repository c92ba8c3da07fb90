import QtQuick
import News.Kit
import News.Frame

// A column's icon on its colour; its first letter until the icon is there.
Rectangle {
    id: badge

    required property columnCell record

    width: 32
    height: width
    radius: width / 4
    color: record.ground

    PlainText {
        anchors.centerIn: parent
        visible: !icon.loaded
        text: badge.record.name.charAt(0)
        color: badge.record.ink
        font { pixelSize: badge.width / 2; bold: true }
    }
    Picture {
        id: icon

        anchors { fill: parent; margins: badge.width / 8 }
        address: badge.record.icon
        fillMode: Image.PreserveAspectFit
        ground: "transparent"
        placeholder: ""
    }
}

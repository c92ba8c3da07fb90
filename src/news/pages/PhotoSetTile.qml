import QtQuick
import News.Kit
import News.Core

// One photo set on the wall: its first picture, how many there are, and the title.
Tappable {
    id: tile

    required property newsRow record
    required property real pictureHeight

    enabled: record.takesTap
    radius: 4
    color: "white"
    pressedColor: Colors.pressed
    objectName: "news:" + record.title
    Accessible.name: record.title

    Picture {
        width: parent.width
        height: tile.pictureHeight
        address: tile.record.picture

        Rectangle {
            anchors { right: parent.right; bottom: parent.bottom; margins: 6 }
            width: count.width + 14
            height: 18
            radius: 9
            color: Colors.shade
            visible: tile.record.picCount > 1

            PlainText {
                id: count

                anchors.centerIn: parent
                text: tile.record.picCount + "图"
                color: "white"
                font.pixelSize: 11
            }
        }
    }
    PlainText {
        x: 8
        y: tile.pictureHeight + 8
        width: parent.width - 16
        height: marks.y - y
        text: tile.record.title
        wrapMode: Text.Wrap
        elide: Text.ElideRight
        lineHeight: 18
        lineHeightMode: Text.FixedHeight
        font.pixelSize: 13
        color: tile.record.read ? Colors.faintText : Colors.text
    }
    NewsMarks { id: marks; x: 8; y: parent.height - 22; spacing: 5; showsKind: false; record: tile.record }
}

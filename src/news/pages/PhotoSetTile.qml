import QtQuick
import News.Kit
import News.Core

// One photo set on the wall: its first picture, how many there are, and the title.
Rectangle {
    id: tile

    required property newsRow record
    required property real pictureHeight

    signal tapped

    radius: 4
    color: touch.pressed ? "#eceef1" : "white"
    objectName: "news:" + record.title
    Accessible.role: Accessible.Button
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
            color: "#80000000"
            visible: tile.record.picCount > 1

            Text {
                id: count

                anchors.centerIn: parent
                text: tile.record.picCount + "图"
                color: "white"
                font.pixelSize: 11
            }
        }
    }
    Text {
        x: 8
        y: tile.pictureHeight + 8
        width: parent.width - 16
        height: marks.y - y
        text: tile.record.title
        textFormat: Text.PlainText
        wrapMode: Text.Wrap
        elide: Text.ElideRight
        lineHeight: 18
        lineHeightMode: Text.FixedHeight
        font.pixelSize: 13
        color: tile.record.read ? "#999999" : "#333333"
    }
    NewsMarks { id: marks; x: 8; y: parent.height - 22; spacing: 5; showsKind: false; record: tile.record }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: tile.tapped()
    }
}

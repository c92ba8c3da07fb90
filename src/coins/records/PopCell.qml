import QtQuick
import News.Kit
import News.Core
import News.Coins

// A place that the title menu leads to; the present one is ticked.
Tappable {
    id: cell

    required property titleMenuRow row

    width: 320
    height: 50
    color: "white"
    pressedColor: Colors.pressed
    objectName: "go to " + row.text
    Accessible.name: row.text

    NamedPicture {
        x: 30
        anchors.verticalCenter: parent.verticalCenter
        width: 35
        height: 30
        name: cell.row.picture
    }
    PlainText {
        x: 100
        anchors.verticalCenter: parent.verticalCenter
        text: cell.row.text
        font.pixelSize: 16
    }
    NamedPicture {
        x: 285
        anchors.verticalCenter: parent.verticalCenter
        width: 25
        height: 25
        name: "Gold-ture"
        visible: cell.row.current
    }
    Hairline { y: parent.height - 1 }
}

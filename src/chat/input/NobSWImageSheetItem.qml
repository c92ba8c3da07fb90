import QtQuick
import News.Kit
import News.Core

// A tile of the expansion panel.
Tappable {
    id: tile

    required property string image
    required property string title

    Accessible.name: title
    width: 70
    height: 77
    preventStealing: true

    Rectangle {
        x: (tile.width - width) / 2
        width: 58
        height: 58
        radius: 12
        color: "white"
        border.color: Colors.outline

        NamedPicture { anchors.centerIn: parent; width: 30; height: 30; name: tile.image }
    }
    PlainText {
        y: 61
        width: tile.width
        height: 16
        text: tile.title
        color: "black"
        font { pixelSize: 14; bold: true }
        horizontalAlignment: Text.AlignHCenter
    }
}

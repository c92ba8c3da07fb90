import QtQuick
import News.Kit
import News.Core
import News.Photos

// A thumb that points up or down, and how many have given it.
Tappable {
    id: button

    required property galleryThumb thumb
    property bool down: false

    width: count.x + count.implicitWidth + 2
    height: 44
    enabled: thumb.enabled

    NamedPicture {
        x: 4
        anchors.verticalCenter: parent.verticalCenter
        width: 22
        height: 22
        rotation: button.down ? 180 : 0
        name: button.thumb.selected ? "galleryDetail-zan_hover" : "gallertDetail-zan"
    }
    PlainText {
        id: count

        x: 30
        anchors.verticalCenter: parent.verticalCenter
        text: button.thumb.count
        font.pixelSize: 15
        color: "white"
    }
}

import QtQuick
import News.Kit
import News.Photos

// Above the photos: back, praise and step.
Rectangle {
    id: bar

    required property GalleryDetailViewController controller

    width: 320
    height: 64
    color: Colors.shade

    // A tap beside a button is none on the photo.
    MouseArea { anchors.fill: parent }
    GalleryBackButton { onTapped: bar.controller.leftBtnClik() }
    Row {
        anchors { right: parent.right; rightMargin: 10; bottom: parent.bottom }
        spacing: 4

        GalleryThumbButton {
            objectName: "praise"
            Accessible.name: "赞"
            thumb: bar.controller.verdicts.praiseBtn
            onTapped: bar.controller.verdicts.praise()
        }
        GalleryThumbButton {
            objectName: "step"
            Accessible.name: "踩"
            thumb: bar.controller.verdicts.stampBut
            down: true
            onTapped: bar.controller.verdicts.step()
        }
    }
}

import QtQuick
import News.Kit
import News.Core

// A picture button of the comment bar.
Tappable {
    id: button

    required property InputBarPart part
    readonly property string title: part.title
    property string picture
    property real pictureSize: 23
    property real pictureX: (width - pictureSize) / 2

    x: part.frame.x
    y: part.frame.y
    width: part.frame.width
    height: part.frame.height
    visible: !part.hidden
    onTapped: part.press()

    NamedPicture {
        x: button.pictureX
        anchors.verticalCenter: parent.verticalCenter
        width: button.pictureSize
        height: button.pictureSize
        name: button.picture
    }
}

import QtQuick
import News.Kit
import News.Core

// One of the panel's buttons: a picture with its title below.
Tappable {
    property alias picture: icon.name
    property alias text: label.text

    height: 50
    Accessible.name: label.text

    NamedPicture {
        id: icon

        anchors.horizontalCenter: parent.horizontalCenter
        y: 4
        width: 25
        height: 25
    }
    PlainText {
        id: label

        y: 33
        width: parent.width
        font.pixelSize: 13
        color: Colors.softText
        horizontalAlignment: Text.AlignHCenter
    }
}

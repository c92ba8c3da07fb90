import QtQuick
import News.Core

// One of the app's pictures to tap.
Item {
    id: button

    property alias name: picture.name
    property real size: 22

    signal tapped

    opacity: touch.pressed ? 0.5 : 1
    objectName: name
    Accessible.role: Accessible.Button

    NamedPicture {
        id: picture

        anchors.centerIn: parent
        width: button.size
        height: button.size
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: button.tapped()
    }
}

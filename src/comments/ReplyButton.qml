import QtQuick
import News.Core

// The small bubble with which a comment or a reply is answered.
Item {
    id: button

    signal tapped

    width: 44
    height: 36
    Accessible.role: Accessible.Button
    Accessible.name: "回复"

    NamedPicture {
        anchors.centerIn: parent
        width: 16
        height: 16
        name: "pinglun"
        scale: touch.pressed ? 0.8 : 1
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: button.tapped()
    }
}

import QtQuick
import News.Core

// Lies over what could not be loaded and says why; a tap on it can try again.
Rectangle {
    id: face

    property alias text: label.text

    signal tapped

    color: "white"
    objectName: "load failure"
    Accessible.role: Accessible.Button
    Accessible.name: label.text

    NamedPicture {
        id: cloud

        anchors.horizontalCenter: parent.horizontalCenter
        y: (parent.height - 151 - 30) / 2
        width: 85
        height: 85
        name: "newsdetail-wufaxianshi-ico"
        scale: touch.pressed ? 0.94 : 1

        Behavior on scale {
            NumberAnimation { duration: 100 }
        }
    }
    Text {
        id: label

        anchors { top: cloud.bottom; topMargin: 20; left: parent.left; right: parent.right }
        textFormat: Text.PlainText
        horizontalAlignment: Text.AlignHCenter
        font.pixelSize: 16
        color: "#999999"
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: face.tapped()
    }
}

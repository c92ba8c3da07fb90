import QtQuick
import News.Kit
import News.Core

// Lies over what could not be loaded and says why; a tap on it can try again.
Tappable {
    id: face

    property alias text: label.text

    color: "white"
    objectName: "load failure"
    Accessible.name: label.text
    pressedOpacity: 1

    NamedPicture {
        id: cloud

        anchors.horizontalCenter: parent.horizontalCenter
        y: (parent.height - 151 - 30) / 2
        width: 85
        height: 85
        name: "newsdetail-wufaxianshi-ico"
        scale: face.pressed ? 0.94 : 1

        Behavior on scale {
            NumberAnimation { duration: 100 }
        }
    }
    PlainText {
        id: label

        anchors { top: cloud.bottom; topMargin: 20; left: parent.left; right: parent.right }
        horizontalAlignment: Text.AlignHCenter
        font.pixelSize: 16
        color: Colors.faintText
    }
}

import QtQuick
import News.Kit
import News.Core

// Lies over what could not be loaded and says why; a tap on it can try again.
Tappable {
    id: face

    property alias text: label.text
    // The words of a button below the text, which does the same as a tap anywhere.
    property alias button: buttonLabel.text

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
    Rectangle {
        anchors { top: label.bottom; topMargin: 24; horizontalCenter: parent.horizontalCenter }
        width: 120
        height: 40
        radius: 4
        visible: face.button !== ""
        color: face.pressed ? Colors.pressed : Colors.lightGround
        border.color: Colors.outline

        PlainText {
            id: buttonLabel

            anchors.centerIn: parent
            color: "black"
            font.pixelSize: 16
        }
    }
}

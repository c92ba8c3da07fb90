import QtQuick
import News.Core

// One of the panel's buttons: a picture with its title below.
Item {
    id: button

    property alias picture: icon.name
    property alias text: label.text

    signal tapped

    height: 50
    opacity: touch.pressed ? 0.5 : 1
    Accessible.role: Accessible.Button
    Accessible.name: label.text

    NamedPicture {
        id: icon

        anchors.horizontalCenter: parent.horizontalCenter
        y: 4
        width: 25
        height: 25
    }
    Text {
        id: label

        y: 33
        width: parent.width
        textFormat: Text.PlainText
        font.pixelSize: 13
        color: "#666666"
        horizontalAlignment: Text.AlignHCenter
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: button.tapped()
    }
}

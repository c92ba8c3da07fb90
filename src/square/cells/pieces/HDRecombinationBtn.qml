import QtQuick
import News.Kit
import News.Core
import News.Square

// A button of a post's pop-up. When it is chosen its sign grows to twice its size, and then it says so.
Tappable {
    id: button

    property string text
    property string picture
    property bool chosen: false

    signal grown

    objectName: text
    y: 6
    width: 84
    height: 36
    radius: 2
    color: PostColors.popUpButton
    pressedColor: PostColors.popUp

    onDoubleClicked: mouse => mouse.accepted = true

    Row {
        anchors.centerIn: parent
        spacing: 5
        opacity: button.enabled || button.chosen ? 1 : 0.5

        NamedPicture {
            anchors.verticalCenter: parent.verticalCenter
            width: 16
            height: 16
            name: button.picture + (button.pressed || button.chosen ? "_pressed" : "")

            NumberAnimation on scale { running: button.chosen; from: 1; to: 2; duration: 100; onFinished: button.grown() }
        }
        PlainText { anchors.verticalCenter: parent.verticalCenter; text: button.text; color: "white"; font.pixelSize: 14 }
    }
}

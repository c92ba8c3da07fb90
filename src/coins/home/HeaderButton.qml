import QtQuick
import News.Kit

// One of the two buttons beside the balance.
Tappable {
    id: button

    required property string text
    required property color tint

    width: 60
    height: 32
    radius: 4
    color: tint
    Accessible.name: text

    PlainText { anchors.centerIn: parent; text: button.text; color: "white"; font.pixelSize: 15 }
}

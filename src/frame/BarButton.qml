import QtQuick
import News.Kit
import News.Core

// One entry of a bar at the bottom: its sign, its name, and a point while something new waits there.
Item {
    id: button

    property string title
    property string icon
    property bool pointed
    property bool chosen

    signal tapped

    Accessible.role: Accessible.PageTab
    Accessible.name: title

    Icon {
        id: sign

        anchors.horizontalCenter: parent.horizontalCenter
        y: 6
        size: 24
        glyph: button.icon
        color: button.chosen ? Theme.color : "#8a9099"
        scale: touch.pressed ? 0.88 : 1

        Behavior on scale {
            NumberAnimation { duration: 90 }
        }
        Behavior on color {
            ColorAnimation { duration: 120 }
        }
    }
    Text {
        anchors { horizontalCenter: parent.horizontalCenter; top: sign.bottom; topMargin: 2 }
        text: button.title
        textFormat: Text.PlainText
        color: sign.color
        font.pixelSize: 11
    }
    Rectangle {
        x: sign.x + sign.width - 3
        y: 5
        width: 8
        height: 8
        radius: 4
        color: "#ff3b30"
        visible: button.pointed
        objectName: "point:" + button.title
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: button.tapped()
    }
}

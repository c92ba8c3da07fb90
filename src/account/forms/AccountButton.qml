import QtQuick
import News.Core
import News.Account

// A button in the theme's colour.
AccountControl {
    id: button

    width: 280
    height: 42
    font.pixelSize: 16

    background: Rectangle {
        radius: 6
        color: !button.enabled ? "#e3e6ea" : button.pressed ? Qt.darker(Theme.color, 1.2) : Theme.color

        Behavior on color {
            ColorAnimation { duration: 120 }
        }
    }
    contentItem: Text {
        text: button.text
        color: button.enabled ? "white" : "#8a9099"
        font: button.font
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

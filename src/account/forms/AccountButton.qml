import QtQuick
import News.Kit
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
        color: !button.enabled ? Colors.disabled : button.pressed ? Qt.darker(Theme.color, 1.2) : Theme.color

        Behavior on color {
            ColorAnimation { duration: 120 }
        }
    }
    contentItem: PlainText {
        text: button.text
        color: button.enabled ? "white" : Colors.quietText
        font: button.font
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

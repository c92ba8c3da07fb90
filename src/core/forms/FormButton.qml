import QtQuick
import News.Kit
import News.Core

// A button in the colour of its form.
FormControl {
    id: button

    width: 280
    height: 42
    font.pixelSize: 16

    background: Rectangle {
        radius: 6
        color: !button.enabled ? Colors.disabled : button.pressed ? Qt.darker(button.palette.highlight, 1.2) : button.palette.highlight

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

import QtQuick
import QtQuick.Controls.Basic
import News.Core

// The main button of an account screen, in the theme's colour.
AbstractButton {
    id: button

    x: 12
    width: 296
    height: 42
    focusPolicy: Qt.NoFocus

    background: Rectangle {
        radius: 6
        color: button.pressed ? Qt.darker(Theme.color, 1.2) : Theme.color
        opacity: button.enabled ? 1 : 0.4

        Behavior on opacity {
            NumberAnimation { duration: 150 }
        }
    }
    contentItem: Text {
        text: button.text
        color: "white"
        font.pixelSize: 16
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

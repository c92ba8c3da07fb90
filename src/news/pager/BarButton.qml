import QtQuick
import News.Kit

// A glyph on a navigation bar that can be tapped.
Item {
    id: button

    property alias glyph: icon.glyph
    property alias size: icon.size
    property color color: "white"

    signal tapped

    width: 40
    height: 44
    Accessible.role: Accessible.Button
    Accessible.name: objectName

    Icon {
        id: icon

        anchors.centerIn: parent
        color: button.color
        opacity: touch.pressed ? 0.5 : button.enabled ? 1 : 0.3
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: button.tapped()
    }
}

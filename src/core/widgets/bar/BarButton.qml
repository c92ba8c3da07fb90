import QtQuick
import News.Kit

// A glyph on a navigation bar that can be tapped.
Tappable {
    id: button

    property alias glyph: icon.glyph
    property alias size: icon.size
    property alias ink: icon.color

    width: 40
    height: 44

    Icon {
        id: icon

        anchors.centerIn: parent
        color: "white"
        opacity: button.enabled ? 1 : 0.3
    }
}

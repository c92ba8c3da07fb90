import QtQuick
import News.Kit

// Starts a sound from the row that offers it.
Rectangle {
    id: button

    signal tapped

    width: 36
    height: 36
    radius: 18
    color: touch.pressed ? "#cc000000" : "#99000000"
    Accessible.role: Accessible.Button
    Accessible.name: "播放"

    Icon { anchors.centerIn: parent; glyph: "play_arrow"; size: 24; color: "white" }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: button.tapped()
    }
}

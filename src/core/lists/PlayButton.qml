import QtQuick
import News.Kit
import News.Core

// Starts and pauses the sound of a row; rows without one do not show it.
Rectangle {
    id: button

    required property newsRow record

    signal tapped

    width: 36
    height: 36
    radius: width / 2
    color: touch.pressed ? "#cc000000" : "#99000000"
    visible: record.sound
    objectName: (record.playing ? "pause:" : "play:") + record.title
    Accessible.role: Accessible.Button
    Accessible.name: record.playing ? "暂停" : "播放"

    Icon { anchors.centerIn: parent; glyph: button.record.playing ? "pause" : "play_arrow"; color: "white" }
    MouseArea {
        id: touch

        anchors { fill: parent; margins: -12 }
        onClicked: button.tapped()
    }
}

import QtQuick
import News.Kit
import News.Core

// Starts and pauses the sound of a row; rows without one do not show it.
Tappable {
    id: button

    required property newsRow record

    width: 60
    height: 60
    visible: record.sound
    pressedOpacity: 1
    objectName: (record.playing ? "pause:" : "play:") + record.title
    Accessible.name: record.playing ? "暂停" : "播放"

    Rectangle {
        anchors { fill: parent; margins: 12 }
        radius: width / 2
        color: button.pressed ? "#cc000000" : "#99000000"
    }
    Icon { anchors.centerIn: parent; glyph: button.record.playing ? "pause" : "play_arrow"; color: "white" }
}

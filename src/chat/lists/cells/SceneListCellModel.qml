import QtQuick
import News.Kit
import News.Chat

// A service scene or a group: its picture, its name, and an arrow.
ChatCell {
    nameSize: 18
    nameRoom: 180

    Icon { x: 288; anchors.verticalCenter: parent.verticalCenter; glyph: "chevron_right"; color: Colors.faintSign }
}

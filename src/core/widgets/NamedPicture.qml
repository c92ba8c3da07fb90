import QtQuick
import News.Kit
import News.Core

// One of the app's own small pictures, by its name.
Item {
    id: picture

    property string name
    property color color: name === "" ? "transparent" : Pictures.color(name)

    Icon {
        anchors.centerIn: parent
        size: Math.min(picture.width, picture.height)
        glyph: picture.name === "" ? "" : Pictures.glyph(picture.name)
        color: picture.color
    }
}

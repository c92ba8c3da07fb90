import QtQuick
import News.Kit
import News.Core

// Somebody's round photo in a row. What is put into it is round as well.
Item {
    id: photo

    property alias address: picture.address
    // The name of the picture that stands for a missing one.
    required property string placeholder
    // The row's colour: a ring of it covers the corners.
    required property color ground
    default property alias content: picture.data

    height: width
    clip: true

    Picture {
        id: picture

        anchors.fill: parent
        placeholder: Pictures.glyph(photo.placeholder)
        ground: Colors.disabled
    }
    Rectangle {
        anchors { fill: parent; margins: -border.width }
        radius: width / 2
        color: "transparent"
        border { width: Math.ceil(photo.width / 4); color: photo.ground }
    }
}

import QtQuick
import News.Kit

// One key below the emoticons: a set of them, or the delete key.
Tappable {
    id: key

    property string glyph
    property string picture
    property bool chosen

    height: 29
    color: chosen ? pressedColor : "transparent"
    pressedColor: "#d2d2d2"
    pressedOpacity: 1

    Hairline { thickness: 0.6; color: Colors.strongLine }
    Hairline { x: key.width - 1; vertical: true; thickness: 0.6; color: Colors.strongLine }
    Icon {
        anchors.centerIn: parent
        visible: key.glyph !== ""
        glyph: key.glyph
        size: 20
        color: Colors.softText
    }
    PlainText {
        anchors.centerIn: parent
        text: key.picture
        font.pixelSize: 18
    }
}

import QtQuick
import News.Kit

// One key below the emoticons: a set of them, or the delete key.
Tappable {
    id: tab

    property string glyph
    property string picture
    property bool chosen

    height: 29
    color: chosen ? pressedColor : "transparent"
    pressedColor: "#d2d2d2"
    pressedOpacity: 1

    Rectangle {
        anchors.fill: parent
        color: "transparent"
        border { width: 0.6; color: Colors.strongLine }
    }
    Icon {
        anchors.centerIn: parent
        visible: tab.glyph !== ""
        glyph: tab.glyph
        size: 20
        color: Colors.softText
    }
    PlainText {
        anchors.centerIn: parent
        text: tab.picture
        font.pixelSize: 18
    }
}

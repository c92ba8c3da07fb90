import QtQuick
import News.Kit

// One key below the emoticons: a set of them, or the delete key.
Rectangle {
    id: tab

    property string glyph
    property string picture
    property bool chosen

    signal tapped

    height: 29
    color: chosen || touch.pressed ? "#d2d2d2" : "transparent"
    border { width: 0.6; color: "#c8c8c8" }
    Accessible.role: Accessible.Button
    Accessible.name: objectName

    Icon {
        anchors.centerIn: parent
        visible: tab.glyph !== ""
        glyph: tab.glyph
        size: 20
        color: "#6d7682"
    }
    Text {
        anchors.centerIn: parent
        text: tab.picture
        font.pixelSize: 18
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: tab.tapped()
    }
}

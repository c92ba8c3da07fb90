import QtQuick
import News.Kit

// A word or two below a sign, in the middle of the window.
Item {
    id: toast

    required property Hud hud
    property alias glyph: sign.glyph

    Rectangle {
        anchors.centerIn: parent
        width: 110
        height: 96
        radius: 10
        color: Colors.toast

        Icon { id: sign; anchors.horizontalCenter: parent.horizontalCenter; y: 16; size: 37; color: "white" }
        PlainText {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 62
            text: toast.hud.text
            color: "white"
            font.pixelSize: 15
        }
    }
}

import QtQuick
import News.Kit

// A few words on black near the bottom, which fade while they show. Its offset counts from the bottom edge.
Item {
    id: toast

    required property Hud hud

    // No animator: that counts frames, and is far too quick on a display that does not pace them.
    NumberAnimation on opacity { from: 1; to: 0; duration: toast.hud.lifetime }

    Rectangle {
        x: Math.round((toast.width - width) / 2)
        y: toast.height - Math.max(-toast.hud.offsetY, height)
        width: label.width
        height: Math.max(label.height, toast.hud.minimumSize.height)
        radius: 3
        color: "black"

        PlainText {
            id: label

            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(implicitWidth, toast.width)
            padding: 3
            text: toast.hud.text
            color: "white"
            font.pixelSize: 14
            wrapMode: Text.Wrap
            maximumLineCount: 6
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
    }
}

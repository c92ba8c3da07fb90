import QtQuick
import News.Kit
import News.Core

// The coins that were just earned; fades while it shows.
Item {
    id: toast

    required property Hud hud

    // No animator: that counts frames, and is far too quick on a display that does not pace them.
    NumberAnimation on opacity { from: 1; to: 0; duration: toast.hud.lifetime }

    Rectangle {
        x: (toast.width - width) / 2
        y: toast.height - 60 - height / 2
        width: label.width + 30
        height: 30
        radius: 3
        color: Colors.toast

        PlainText {
            id: label

            y: 8
            width: implicitWidth + 10
            height: 13
            text: toast.hud.text
            color: "white"
            font.pixelSize: 12
            horizontalAlignment: Text.AlignRight
        }
        NamedPicture { x: label.width + 5; y: 7; width: 16; height: 16; name: "gold_earn" }
    }
}

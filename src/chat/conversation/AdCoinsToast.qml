import QtQuick
import News.Kit
import News.Core

// What NrtAnimationsView looks like. It is taken away while it still fades.
Item {
    id: toast

    required property Hud hud

    SequentialAnimation on opacity {
        NumberAnimation { from: 0; to: 1; duration: 300 }
        PauseAnimation { duration: 700 }
        NumberAnimation { id: fadeAway; to: 0; duration: 1500 }
    }

    Rectangle {
        id: bgImageView

        x: 109
        y: toast.height - 100
        width: 92
        height: 36
        radius: height / 2
        color: "#fff6dc"
        border.color: "#f3d68a"

        PlainText {
            id: numberLable

            x: 15
            y: 3
            width: 37
            height: 30
            text: toast.hud.text
            color: "red"
            font.pixelSize: 16
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 8
            horizontalAlignment: Text.AlignRight
            verticalAlignment: Text.AlignVCenter
        }
        NamedPicture { id: cionImage; x: 52; y: 3; width: 30; height: 30; name: "ads_gold" }
    }
}

import QtQuick
import News.Kit
import News.Core

// The coins that were just earned; fades while it shows.
Rectangle {
    id: toast

    required property ViewController controller

    radius: 3
    color: Colors.toast
    clip: true

    PlainText {
        id: label

        y: 8
        width: parent.width - 30
        height: 13
        text: toast.controller.title
        color: "white"
        font.pixelSize: 12
        horizontalAlignment: Text.AlignRight
    }
    NamedPicture {
        x: label.width + 5
        y: 7
        width: 16
        height: 16
        name: "gold_earn"
    }
    OpacityAnimator on opacity { from: 1; to: 0; duration: 1500 }
}

import QtQuick
import News.Kit
import News.Chat

// A number of unread messages, white on red.
Rectangle {
    id: mark

    required property chatBadge badge

    x: badge.frame.x
    y: badge.frame.y
    width: badge.frame.width
    height: badge.frame.height
    radius: height / 2
    color: Colors.warning
    visible: width > 0
    Accessible.name: badge.text

    PlainText {
        anchors.fill: parent
        text: mark.badge.text
        color: "white"
        font { pixelSize: 11; bold: true }
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 7
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

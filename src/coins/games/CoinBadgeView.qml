import QtQuick
import News.Kit
import News.Core
import News.Coins

Rectangle {
    id: badge

    required property CoinBadge controller

    radius: 3
    color: "black"
    opacity: 0.8

    PlainText {
        y: 5
        width: 40
        height: 22
        text: badge.controller.title
        color: "white"
        elide: Text.ElideRight
        maximumLineCount: 1
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        font.pixelSize: 16
        horizontalAlignment: Text.AlignRight
        verticalAlignment: Text.AlignVCenter
    }
    NamedPicture { x: 46; y: 5; width: 20; height: 20; name: "gold_earn" }
}

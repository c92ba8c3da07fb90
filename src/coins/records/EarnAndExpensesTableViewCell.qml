import QtQuick
import News.Kit
import News.Coins

// One trade: when, what for, with whom, and how many coins.
Rectangle {
    id: cell

    required property coinTrade trade

    width: 320
    height: 70
    color: "white"

    PlainText { x: 12; y: 15; text: cell.trade.date; font.pixelSize: 14 }
    PlainText { x: 12; y: 38; text: cell.trade.time; font.pixelSize: 12; color: Colors.faintText }
    PlainText {
        x: 64
        y: 14
        width: 158
        text: cell.trade.description
        font.pixelSize: 15
        maximumLineCount: 1
        elide: Text.ElideRight
    }
    PlainText {
        x: 64
        y: 38
        width: 158
        text: cell.trade.otherSide
        font.pixelSize: 12
        color: Colors.quietText
        maximumLineCount: 1
        elide: Text.ElideRight
    }
    PlainText {
        x: 226
        width: 82
        height: parent.height
        text: cell.trade.gold
        color: cell.trade.spent ? Colors.warning : Colors.text
        font.pixelSize: 16
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignRight
        verticalAlignment: Text.AlignVCenter
    }
    Hairline { x: 12; y: parent.height - 1 }
}

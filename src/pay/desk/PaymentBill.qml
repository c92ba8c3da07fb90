import QtQuick
import News.Kit

// Who is paid, and how much.
Rectangle {
    id: bill

    required property string payee
    required property string amount

    width: 280
    height: 84
    radius: 8
    color: "white"

    PlainText {
        x: 14
        y: 14
        width: parent.width - 2 * x
        text: bill.payee
        color: Colors.softText
        font.pixelSize: 14
        horizontalAlignment: Text.AlignHCenter
        elide: Text.ElideRight
        maximumLineCount: 1
    }
    PlainText {
        x: 14
        y: 40
        width: parent.width - 2 * x
        text: bill.amount
        font { pixelSize: 20; bold: true }
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        horizontalAlignment: Text.AlignHCenter
    }
}

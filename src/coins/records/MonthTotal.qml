import QtQuick
import News.Kit

// One of a month's totals, with its name before it.
Row {
    id: total

    required property string name
    required property string coins

    height: 36
    spacing: 4

    PlainText {
        height: parent.height
        text: total.name
        color: Colors.quietText
        font.pixelSize: 12
        verticalAlignment: Text.AlignVCenter
    }
    PlainText {
        width: 74
        height: parent.height
        text: total.coins
        font.pixelSize: 14
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        elide: Text.ElideRight
        verticalAlignment: Text.AlignVCenter
    }
}

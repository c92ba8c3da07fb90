import QtQuick
import News.Kit
import News.Core
import News.Coins

// One row of the ranking: its head with the totals, the reader's own place, or somebody else's.
Rectangle {
    id: cell

    required property rankingRow record

    height: record.isHead ? 49 : 44
    color: record.isOwn ? Qt.alpha(Theme.color, 0.08) : "white"

    component Word: PlainText {
        anchors.verticalCenter: parent.verticalCenter
        elide: Text.ElideRight
        maximumLineCount: 1
        horizontalAlignment: Text.AlignLeft
        font.pixelSize: 14
    }

    Word {
        x: 12
        width: parent.width - 24
        text: cell.record.totals
        horizontalAlignment: Text.AlignHCenter
        color: Colors.softText
    }
    NamedPicture { x: 4; y: 14; width: 16; height: 16; name: cell.record.isOwn ? "myrankinghead" : "" }
    Word { x: 22; width: 46; text: cell.record.rank; font.bold: true }
    Word { x: 74; width: 96; text: cell.record.user }
    Word {
        x: 172
        width: 110
        text: cell.record.coin
        horizontalAlignment: Text.AlignRight
        color: Colors.softText
        // A figure that is cut off is another figure.
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 8
    }
    NamedPicture { x: 288; y: 11; width: 22; height: 22; name: cell.record.trend }
    Hairline { y: parent.height - height }
}

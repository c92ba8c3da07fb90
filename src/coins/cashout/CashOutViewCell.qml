import QtQuick
import News.Kit
import News.Coins

// One line of the summary: a caption and its value.
Item {
    id: cell

    required property cashOutRow row

    width: parent.width
    height: 44

    PlainText {
        id: caption

        x: 14
        anchors.verticalCenter: parent.verticalCenter
        text: cell.row.information
        color: Colors.quietText
        font.pixelSize: 14
    }
    PlainText {
        anchors { left: caption.right; leftMargin: 12; right: parent.right; rightMargin: 14; verticalCenter: parent.verticalCenter }
        text: cell.row.content
        color: Colors.text
        font.pixelSize: 15
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 12
        horizontalAlignment: Text.AlignRight
        maximumLineCount: 1
        elide: Text.ElideRight
    }
}

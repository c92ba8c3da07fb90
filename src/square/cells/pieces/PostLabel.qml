import QtQuick
import News.Kit
import News.Square

// The words of a piece that takes no taps.
PlainText {
    required property postPiece record
    readonly property rect frame: record.frame

    x: frame.x
    y: frame.y
    width: frame.width
    height: frame.height
    visible: record.shown
    text: record.text
    elide: Text.ElideRight
    horizontalAlignment: Text.AlignLeft
    verticalAlignment: Text.AlignVCenter
}

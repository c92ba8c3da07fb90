import QtQuick
import News.Kit
import News.Square

Hairline {
    required property postPiece record

    x: record.frame.x
    y: record.frame.y
    width: record.frame.width
    visible: record.shown
    color: PostColors.line
    thickness: 0.6
}

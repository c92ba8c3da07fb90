import QtQuick
import News.Kit
import News.Square

// The place of a piece, which hands a tap to its cell. The second half of a double click is none.
Tappable {
    required property PostCell cell
    required property postPiece record
    readonly property rect frame: record.frame

    x: frame.x
    y: frame.y
    width: frame.width
    height: frame.height
    visible: record.shown
    pressedOpacity: record.tappable ? 0.5 : 1
    Accessible.name: record.text

    onPressed: cell.touch()
    onTapped: cell.tap(record)
    onDoubleClicked: mouse => mouse.accepted = true
}

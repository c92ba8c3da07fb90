import QtQuick
import News.Square

// A post's text or a comment's line, with its emoticons and links.
SquareLabel {
    required property PostCell cell
    required property postWords record
    // A long press offers to copy it.
    property bool copies: false
    readonly property postPiece piece: record.piece

    x: piece.frame.x
    y: piece.frame.y
    visible: piece.shown
    content: record.content

    onPressed: cell.touch()
    onTapped: cell.tap(piece)
    onDoubleClicked: mouse => mouse.accepted = true
    onPressAndHold: if (copies) cell.askToCopy()
    onLinkTapped: link => cell.follow(piece, link)
}

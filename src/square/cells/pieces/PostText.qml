import QtQuick
import News.Core
import News.Square

// A post's text or a comment's line, with its emoticons and links.
MouseArea {
    id: area

    required property PostCell cell
    required property postWords record
    // A long press offers to copy it.
    property bool copies: false
    readonly property postPiece piece: record.piece

    x: piece.frame.x
    y: piece.frame.y
    width: words.width
    height: words.height
    visible: piece.shown
    pressAndHoldInterval: 1000

    onPressed: cell.touch()
    onClicked: cell.tap(piece)
    onDoubleClicked: mouse => mouse.accepted = true
    onPressAndHold: if (copies) cell.askToCopy()

    RichTextView {
        id: words

        content: area.record.content
        opensPages: false
        pressAndHoldInterval: 1000
        Accessible.role: Accessible.StaticText
        Accessible.name: text

        onLinkTapped: link => area.cell.follow(area.piece, link)
    }
}

import QtQuick
import News.Core
import News.Comments

// One reply below a comment, with its place in the row of replies when it has a number.
Item {
    id: cell

    required property replyRow record
    property int number

    signal answered

    width: 236
    height: record.height

    RichTextView { id: text; content: cell.record.text }
    Text {
        id: time

        y: text.height + 5
        height: 15
        text: cell.record.time
        font.pixelSize: 13
        color: "#969696"
        verticalAlignment: Text.AlignVCenter
    }
    ReplyIcon {
        anchors.verticalCenter: time.verticalCenter
        x: time.width
        objectName: "answer:" + cell.record.text.markup
        onTapped: cell.answered()
    }
    Text {
        anchors { right: parent.right; rightMargin: 5; verticalCenter: time.verticalCenter }
        visible: cell.number > 0
        text: cell.number
        font.pixelSize: 13
        color: "#969696"
    }
}

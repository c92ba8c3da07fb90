import QtQuick
import News.Kit
import News.Core

// One reply below a comment, with its place in the row of replies when it has a number.
Item {
    id: cell

    required property replyRow record

    signal answered

    width: 236
    height: record.height

    RichTextView {
        id: words

        content: cell.record.text
        Accessible.role: Accessible.StaticText
        Accessible.name: text
    }
    PlainText {
        id: time

        y: words.height + 5
        height: 15
        text: cell.record.time
        font.pixelSize: 13
        color: Colors.fainterText
        verticalAlignment: Text.AlignVCenter
    }
    ReplyButton {
        anchors.verticalCenter: time.verticalCenter
        x: time.width
        objectName: "answer:" + cell.record.text.plain
        onTapped: cell.answered()
    }
    PlainText {
        anchors { right: parent.right; rightMargin: 5; verticalCenter: time.verticalCenter }
        text: cell.record.number
        font.pixelSize: 13
        color: Colors.fainterText
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Comments

// A comment with its replies. Taps beside the buttons only put the keyboard away.
Item {
    id: cell

    required property commentRow record

    signal touched
    signal answered
    signal replyAnswered(string replyId)
    signal folded

    width: 320
    height: record.height

    MouseArea {
        anchors.fill: parent
        onClicked: cell.touched()
    }
    Picture {
        x: 12
        y: 15
        width: 35
        height: 35
        address: cell.record.photo
        placeholder: "person"

        // A ring in the cell's colour makes the picture round.
        Rectangle {
            anchors { fill: parent; margins: -8 }
            radius: width / 2
            color: "transparent"
            border { width: 8; color: "white" }
        }
    }
    RichTextView {
        id: words

        x: 57
        y: 20
        content: cell.record.text
        Accessible.role: Accessible.StaticText
        Accessible.name: text
    }
    Row {
        x: 57
        y: words.y + words.height + 4
        spacing: 4
        visible: cell.record.place !== ""

        NamedPicture { y: 1; width: 12; height: 12; name: "allcomment-location-ico" }
        PlainText {
            width: 200
            text: cell.record.place
            elide: Text.ElideRight
            font.pixelSize: 12
            color: Colors.faintText
        }
    }
    PlainText {
        id: time

        x: 57
        y: cell.record.timeTop
        height: 15
        text: cell.record.time
        font.pixelSize: 13
        color: Colors.faintText
        verticalAlignment: Text.AlignVCenter
    }
    ReplyButton {
        x: 190
        anchors.verticalCenter: time.verticalCenter
        objectName: "answer:" + cell.record.text.plain
        onTapped: cell.answered()
    }
    Column {
        id: replies

        x: 57
        y: cell.record.repliesTop

        Repeater {
            model: cell.record.replies

            delegate: NewSubCommentView {
                required property var modelData

                record: modelData
                onAnswered: cell.replyAnswered(record.commentId)
            }
        }
    }
    Tappable {
        x: 160
        y: replies.y + replies.height
        width: 160
        height: 30
        visible: cell.record.folds
        objectName: cell.record.unfolded ? "fold" : "unfold"
        Accessible.name: label.text
        onTapped: cell.folded()

        PlainText {
            id: label

            anchors { right: arrow.left; verticalCenter: parent.verticalCenter }
            text: cell.record.unfolded ? "收起" : "展开全部评论"
            font.pixelSize: 15
            color: Colors.link
        }
        NamedPicture {
            id: arrow

            x: 134
            anchors.verticalCenter: parent.verticalCenter
            width: 18
            height: 18
            name: cell.record.unfolded ? "respond_2" : "respond_1"
        }
    }
    Hairline { x: 12; y: parent.height - 1; width: parent.width - 24; thickness: 0.5; color: Colors.edge }
}

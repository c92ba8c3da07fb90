pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Profile

// An article's title, and on a card below it the reader's comments with their replies.
Item {
    id: cell

    required property myCommentRow record

    signal touched
    signal opened
    signal folded

    width: 320
    height: record.height

    MouseArea {
        anchors.fill: parent
        onClicked: cell.touched()
    }
    Rectangle { x: 10; y: 40; width: 300; height: cell.height - 45; radius: 4; visible: comments.count > 0 }
    Tappable {
        x: 10
        width: title.width
        height: 38
        objectName: "open:" + cell.record.title
        Accessible.name: cell.record.title
        onTapped: cell.opened()

        PlainText {
            id: title

            y: 10
            width: Math.min(implicitWidth, cell.width - 20)
            text: cell.record.title
            elide: Text.ElideRight
            font.pixelSize: 15
            color: "#363636"
        }
        Hairline { y: title.y + title.height + 1; thickness: 0.5; color: Colors.strongLine }
    }
    Repeater {
        id: comments

        model: cell.record.comments

        delegate: NewSubCommentView {
            required property myCommentEntry modelData

            x: 27
            y: modelData.top
            width: 266
            record: modelData.words
            onAnswered: modelData.respond()
        }
    }
    Repeater {
        model: cell.record.replies

        delegate: SubCommentView {
            required property myCommentEntry modelData

            x: 42
            y: modelData.top
            entry: modelData
        }
    }
    Tappable {
        x: 190
        y: cell.height - 35
        width: 120
        height: 30
        visible: cell.record.folds
        objectName: (cell.record.expanded ? "collapse:" : "expand:") + cell.record.title
        Accessible.name: label.text
        onTapped: cell.folded()

        PlainText {
            id: label

            x: 10
            y: 10
            text: cell.record.expanded ? "收起全部评论" : "展开全部评论"
            font.pixelSize: 15
            color: Colors.link
        }
        NamedPicture {
            x: 100
            anchors.verticalCenter: label.verticalCenter
            width: 18
            height: 18
            name: cell.record.expanded ? "respond_2" : "respond_1"
        }
    }
}

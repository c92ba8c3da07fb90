import QtQuick
import News.Kit
import News.Core
import News.About

// One bubble of the feedback conversation, with its time at the lower right.
Item {
    id: cell

    required property feedbackBubble record
    readonly property color tint: !record.isReply ? "#cfe6fb" : touch.pressed ? Colors.disabled : "white"

    signal tapped

    height: record.cellHeight

    MouseArea {
        id: touch

        objectName: cell.record.isReply ? "answer bubble" : "own bubble"
        x: cell.record.contentF.x
        y: cell.record.contentF.y
        width: cell.record.contentF.width
        height: cell.record.contentF.height
        onClicked: cell.tapped()

        // The tail: a corner of this square looks out from under the bubble.
        Rectangle {
            x: cell.record.isReply ? 8 : parent.width - 8 - width
            y: 15
            width: 10
            height: 10
            rotation: 45
            antialiasing: true
            color: cell.tint
        }
        Rectangle {
            anchors { fill: parent; topMargin: 2; bottomMargin: 7 }
            anchors { leftMargin: cell.record.isReply ? 12 : 2; rightMargin: cell.record.isReply ? 2 : 12 }
            radius: 8
            color: cell.tint
        }
        RichTextView { x: cell.record.textPlace.x; y: cell.record.textPlace.y; content: cell.record.content }
        PlainText {
            x: cell.record.timeF.x
            y: cell.record.timeF.y
            text: cell.record.time
            color: Colors.softText
            font.pixelSize: 10
        }
    }
}

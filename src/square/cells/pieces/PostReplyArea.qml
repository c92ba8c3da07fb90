pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Square

// Below a small arrow: who has praised the post, its comments, and the way to more of them.
Item {
    id: area

    required property PostCell cell
    readonly property rect frame: cell.layout.replyArea.frame
    readonly property rect arrow: cell.layout.arrow.frame
    readonly property rect heart: cell.layout.heart.frame

    visible: frame.height > 0

    Rectangle {
        x: area.arrow.x + (area.arrow.width - width) / 2
        y: area.arrow.y + 2
        width: 10
        height: 10
        rotation: 45
        antialiasing: true
        color: PostColors.replyArea
    }
    Rectangle {
        x: area.frame.x
        y: area.frame.y
        width: area.frame.width
        height: area.frame.height
        color: PostColors.replyArea
    }
    NamedPicture {
        x: area.heart.x - 1
        y: area.heart.y - 1
        width: 14
        height: 14
        visible: area.heart.width > 0
        name: "bg_notice_comment_likeicon"
        color: PostColors.name
    }
    Repeater {
        model: area.cell.praiserNames
        delegate: PostButton { cell: area.cell; font.pixelSize: 14 }
    }
    Repeater {
        model: area.cell.praiserIcons
        delegate: PostTarget {
            id: praiser

            objectName: "praiser:" + record.text
            cell: area.cell

            Picture { anchors.fill: parent; address: praiser.record.address; placeholder: "person"; ground: PostColors.line }
        }
    }
    PostLine { record: area.cell.layout.divider }
    Repeater {
        model: area.cell.comments
        delegate: PostText { cell: area.cell }
    }
    // Its frame is lower than its words, and than a finger.
    PostButton {
        cell: area.cell
        record: area.cell.layout.moreComment
        y: frame.y - 5
        height: frame.height + 12
        ink: Colors.faintText
        font.pixelSize: 13
        alignment: Text.AlignHCenter
    }
}

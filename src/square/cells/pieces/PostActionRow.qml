import QtQuick
import News.Kit
import News.Core
import News.Square

// Time, source app, "删除" and the bubble. The words stand on one line.
Item {
    id: row

    required property PostCell cell

    PostLabel { id: time; record: row.cell.layout.time; color: PostColors.time; font.pixelSize: 12 }
    PostLabel {
        record: row.cell.layout.sourcesLabel
        color: PostColors.time
        font.pixelSize: 12
        horizontalAlignment: Text.AlignHCenter
    }
    PostButton { cell: row.cell; record: row.cell.layout.source; y: time.y; font.pixelSize: 12 }
    PostButton {
        cell: row.cell
        record: row.cell.layout.deleteButton
        y: time.y
        font.pixelSize: 12
        alignment: Text.AlignHCenter
    }
    // A finger meets it a little beyond its frame.
    Tappable {
        id: bubble

        readonly property rect frame: row.cell.layout.bubble.frame

        objectName: "bubble:" + row.cell.row.postId
        x: frame.x
        y: frame.y - 5
        width: frame.width + 7
        height: frame.height + 10
        visible: frame.width > 0
        pressedOpacity: 1
        Accessible.name: "赞或评论"

        onTapped: row.cell.togglePopUp()
        onDoubleClicked: mouse => mouse.accepted = true

        NamedPicture {
            x: 13
            y: 5
            width: 22
            height: 22
            name: bubble.pressed ? "btn_notice_comment" : "btn_notice_comment_pressed"
        }
    }
}

import QtQuick
import News.Square

// "赞" and "评论", which slide out to the left of the bubble. It stays within the list that shows its row.
Item {
    id: popUp

    required property PostCell cell
    required property Item row
    required property Flickable list
    readonly property PostCells cells: cell.cells
    readonly property rect bubble: cell.layout.bubble.frame
    readonly property real highest: list ? list.contentY - row.y : 0
    readonly property real lowest: (list ? highest + list.height : row.height) - height

    objectName: "postPopUp"
    x: bubble.x - width
    y: Math.max(highest, Math.min(bubble.y - 15, lowest))
    width: 183
    height: 47
    clip: true

    Rectangle {
        width: popUp.width
        height: popUp.height
        radius: 3
        color: PostColors.popUp

        NumberAnimation on x { from: 143; to: 0; duration: 200; easing.type: Easing.OutCubic }
        MouseArea { anchors.fill: parent }
        HDRecombinationBtn {
            x: 5
            text: popUp.cell.layout.praised ? "取消" : "赞"
            picture: "bg_notice_comment_likeicon"
            chosen: popUp.cells !== null && popUp.cells.choice === PostCells.Praise
            enabled: popUp.cells !== null && popUp.cells.canPraise

            onTapped: popUp.cells.clickLeftbtn()
            onGrown: popUp.cells.finishChoice()
        }
        HDRecombinationBtn {
            x: 94
            text: "评论"
            picture: "bg_notice_comment_writeicon"
            chosen: popUp.cells !== null && popUp.cells.choice === PostCells.Comment

            onTapped: popUp.cells.clickRightbtn()
            onGrown: popUp.cells.finishChoice()
        }
    }
}

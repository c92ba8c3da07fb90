pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Article

// What follows an article's page: the advertisement's place, what else to read, and the newest comments below
// their heading.
MouseArea {
    id: blocks

    required property ListAndCardNewDetailViewController controller
    property real minimumHeight: 0

    implicitHeight: Math.max(comments.y + comments.height, minimumHeight)
    onClicked: controller.hiddenKeyBoard()

    ViewHost {
        id: advertisement

        y: 14
        width: parent.width
        height: blocks.controller.advertises ? 130 : 0
        controller: blocks.controller.linkADSView
    }
    Column {
        id: recommended

        y: advertisement.y + advertisement.height
        width: parent.width

        BlockHeading { width: parent.width; visible: rows.count > 0; text: "推荐阅读" }
        Repeater {
            id: rows

            model: blocks.controller.recommended.rows
            delegate: CRecommendedReadingView {
                required property int index

                width: recommended.width
                separated: index < rows.count - 1
                onTapped: blocks.controller.tapRecommandRead(record)
            }
        }
    }
    BlockHeading {
        id: heading

        y: recommended.y + recommended.height
        width: parent.width
        text: "最新评论"
    }
    ViewHost {
        id: comments

        y: heading.y + heading.height
        width: parent.width
        height: blocks.controller.comments ? blocks.controller.comments.contentHeight : 0
        controller: blocks.controller.comments
    }
}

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
    ViewHost {
        id: recommended

        y: advertisement.y + advertisement.height
        width: parent.width
        height: blocks.controller.recommended ? blocks.controller.recommended.frame.height : 0
        controller: blocks.controller.recommended
    }
    Rectangle {
        id: heading

        y: recommended.y + recommended.height
        width: parent.width
        height: 25
        color: "#e9e9e9"

        PlainText {
            x: 10
            height: parent.height
            text: "最新评论"
            font.pixelSize: 13
            color: Colors.faintText
            verticalAlignment: Text.AlignVCenter
        }
    }
    ViewHost {
        id: comments

        y: heading.y + heading.height
        width: parent.width
        height: blocks.controller.comments ? blocks.controller.comments.contentHeight : 0
        controller: blocks.controller.comments
    }
}

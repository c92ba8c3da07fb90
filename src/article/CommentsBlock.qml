import QtQuick
import News.Kit
import News.Core

// The newest comments below their heading; without any, the heading alone.
Item {
    id: block

    property ArticleComments comments
    property real minimumHeight: 0

    signal tapped

    height: Math.max(heading.height + list.height, minimumHeight)

    TapHandler { onTapped: block.tapped() }
    Rectangle {
        id: heading

        width: parent.width
        height: 25
        color: "#e9e9e9"

        Text {
            x: 10
            height: parent.height
            text: "最新评论"
            font.pixelSize: 13
            color: "#999999"
            verticalAlignment: Text.AlignVCenter
        }
    }
    ViewHost {
        id: list

        y: heading.height
        width: parent.width
        height: block.comments ? block.comments.contentHeight : 0
        controller: block.comments
    }
}

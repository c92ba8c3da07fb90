pragma ComponentBehavior: Bound

import QtQuick
import News.Square

// A row of any list of posts, in any variant. It is as high as it needs to be, and may be used again.
Item {
    id: view

    required property postRow record
    required property PostCells cells
    property alias sightTop: post.sightTop

    objectName: "post:" + record.postId
    width: 320
    height: post.layout.height
    z: post.popUpOpen ? 2 : 1

    PostCell { id: post; cells: view.cells; row: view.record }
    MouseArea { anchors.fill: parent; onPressed: post.touch() }
    PostHead { cell: post }
    PostText { cell: post; record: post.layout.text; copies: true }
    PostButton {
        cell: post
        record: post.layout.allContent
        ink: PostColors.allContent
        font { pixelSize: 14; bold: true }
        alignment: Text.AlignHCenter
    }
    PostPhotos { cell: post }
    Repeater {
        model: post.bands
        delegate: PostLinkBox { cell: post }
    }
    PostReplyArea { cell: post }
    PostActionRow { cell: post }
    PostLine { record: post.layout.separator }
    Repeater {
        model: post.popUpOpen ? 1 : 0
        delegate: PostPopUp { cell: post; row: view; list: view.ListView.view }
    }
}

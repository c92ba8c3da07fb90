import QtQuick
import News.Kit
import News.Core
import News.Photos

// Below the photos: the author, the comments, share, save and collect.
Rectangle {
    id: bar

    required property GalleryDetailViewController controller

    width: 320
    height: 45
    color: "#141414" // hides where the caption's panel ends

    // A tap beside a button is none on the photo.
    MouseArea { anchors.fill: parent }
    GalleryBarButton {
        at: 10
        size: 22
        name: "ZV_author"
        Accessible.name: "作者"
        visible: bar.controller.hasAuthor
        onTapped: bar.controller.CheckAuthorAction()
    }
    Tappable {
        anchors.right: comment.left
        width: count.implicitWidth + 16
        height: parent.height
        objectName: "comment count"
        Accessible.name: count.text
        onTapped: bar.controller.checkAllComment()

        UnderlineUILabel {
            id: count

            anchors.centerIn: parent
            text: bar.controller.commentCount
            font.pixelSize: 12
            color: "white"
        }
    }
    GalleryBarButton {
        id: comment

        at: 162.5
        name: "gallertDetail-pinglun"
        Accessible.name: "写评论"
        onTapped: bar.controller.commentButtonClick()
    }
    GalleryBarButton {
        at: 201.5
        name: "gallertDetail-fengxiang"
        Accessible.name: "分享"
        onTapped: bar.controller.shareButtonClick()
    }
    GalleryBarButton {
        at: 246.5
        name: "gallertDetail-xiazai"
        Accessible.name: "保存图片"
        onTapped: bar.controller.downLoadButtonClick()
    }
    GalleryBarButton {
        at: 291.5
        name: bar.controller.collected ? "galleryDetail-shouchang_hover" : "gallertDetailshouchang"
        Accessible.name: "收藏"
        enabled: bar.controller.collectable
        onTapped: bar.controller.collectButtonClick()
    }
}

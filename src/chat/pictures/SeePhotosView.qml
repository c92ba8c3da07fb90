import QtQuick
import News.Core
import News.Chat

Rectangle {
    id: view

    required property SeePhotosViewController controller

    color: "black"

    PicturePagerView {
        y: bar.height + 10
        width: view.width
        height: view.height - 80
        pager: view.controller.pager
    }
    ChatBar { id: bar; screen: view.controller }
    PictureButton {
        x: 254
        y: 20
        width: 44
        height: 44
        size: 26
        name: "checkbigimage-xiazhaio"
        Accessible.name: "保存图片"
        onTapped: view.controller.downLoadImage()
    }
}

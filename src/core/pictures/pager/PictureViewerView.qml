import QtQuick
import News.Kit
import News.Core

Item {
    id: view

    required property PictureViewer controller
    readonly property real bars: controller.carousel.barsHidden ? 0 : 1

    objectName: "picture viewer"

    PicturePagerView {
        anchors.fill: parent
        pager: view.controller.carousel
    }
    Item {
        anchors.fill: parent
        visible: opacity > 0
        opacity: view.bars

        Behavior on opacity {
            NumberAnimation { duration: 180 }
        }

        Rectangle {
            width: parent.width
            height: 64
            gradient: Gradient {
                GradientStop { position: 0; color: "#b3000000" }
                GradientStop { position: 1; color: "transparent" }
            }
        }
        PictureButton {
            y: 20
            width: 65
            height: 44
            name: "top-fanhuinew"
            Accessible.name: "关闭图片"
            onTapped: view.controller.close()
        }
        PlainText {
            x: parent.width - 55 - width
            y: parent.height - 38
            text: view.controller.pageLabel
            color: "white"
            font.pixelSize: 17
        }
        PictureButton {
            x: parent.width - 50
            y: parent.height - 50
            width: 40
            height: 40
            name: "checkbigimage-xiazhaio"
            Accessible.name: "保存图片"
            onTapped: view.controller.downImage()
            onDoubleClicked: {} // saves one copy
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Square

Item {
    id: view

    required property HDMicroPhotoViewController controller

    objectName: "post photos"
    clip: true

    PicturePagerView {
        y: bar.height + view.controller.photoTop
        width: view.width
        height: view.height
        pager: view.controller.pager
    }
    MouseArea {
        anchors { fill: parent; topMargin: bar.height }
        visible: view.controller.menuOpen
        onClicked: view.controller.closeMenu()
        onWheel: wheel => wheel.accepted = true

        Rectangle { x: 289; y: 4; width: 12; height: 12; rotation: 45; color: item.color }
        Tappable {
            id: item

            x: parent.width - width - 6
            y: 9
            width: 136
            height: 44
            radius: 6
            color: "#49484b"
            pressedColor: "#333333"
            Accessible.name: label.text
            onTapped: view.controller.clickTabMenu()

            NamedPicture { x: 12; y: 11; width: 22; height: 22; name: "ic_menu_download" }
            PlainText {
                id: label

                x: 42
                anchors.verticalCenter: parent.verticalCenter
                text: "保存到手机"
                color: "white"
                font.pixelSize: 16
            }
        }
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}

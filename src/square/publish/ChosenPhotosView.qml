import QtQuick
import News.Core
import News.Square

Item {
    id: view

    required property HDSeeUserPhotosViewController controller

    objectName: "chosen photos"
    clip: true

    PicturePagerView {
        y: bar.height + view.controller.photoTop
        width: view.width
        height: view.height
        pager: view.controller.pager
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}

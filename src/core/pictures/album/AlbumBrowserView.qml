import QtQuick
import News.Core

Item {
    id: view

    required property AlbumBrowser controller

    objectName: "album browser"

    PicturePagerView {
        anchors { fill: parent; topMargin: bar.height }
        pager: view.controller.pager
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}

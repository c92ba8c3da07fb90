import QtQuick
import News.Kit
import News.Core
import News.Article

Rectangle {
    id: view

    required property ListAndCardNewDetailViewController controller

    color: "white"

    ViewHost {
        anchors { fill: parent; topMargin: 64 }
        objectName: "article page"
        controller: view.controller.page
    }
    CustomNavBar { nav: view.controller.nav }
}

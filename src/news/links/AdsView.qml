import QtQuick
import News.Kit
import News.Core
import News.News

Rectangle {
    id: view

    required property AdsViewController controller

    color: Theme.color

    ViewHost {
        anchors { fill: parent; topMargin: 20; bottomMargin: tools.height }
        controller: view.controller.page
    }
    WebToolBar {
        id: tools

        anchors.bottom: parent.bottom
        width: parent.width
        page: view.controller.page
        closable: true
        onBack: view.controller.goBack()
        onForward: view.controller.goForward()
        onDone: view.controller.done()
    }
}

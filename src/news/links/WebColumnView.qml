import QtQuick
import News.Kit
import News.Core
import News.News

Rectangle {
    id: view

    required property WebColumnViewController controller
    readonly property WebPage page: controller.page

    color: "white"

    ViewHost {
        anchors { fill: parent; topMargin: view.controller.barsHeight; bottomMargin: tools.visible ? tools.height : 0 }
        objectName: "column page"
        controller: view.page
    }
    WebToolBar {
        id: tools

        anchors.bottom: parent.bottom
        width: parent.width
        visible: view.page.canGoBack || view.page.canGoForward
        page: view.page
        onBack: view.controller.goBack()
        onForward: view.controller.goForward()
    }
    Rectangle {
        y: view.controller.barsHeight
        width: view.width * Math.max(8, view.page.progress) / 100
        height: 2
        color: Theme.selectedPart
        visible: view.page.loading
    }
    LoadFailure {
        anchors { fill: parent; topMargin: view.controller.barsHeight }
        visible: view.controller.failed
        onTapped: view.controller.reload()
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property ZVMenuCustormViewController controller
    // The main menu stands below a page that is the window's root.
    readonly property int menuHeight: controller.overWindow ? 0 : 49

    color: "white"

    ViewHost {
        anchors { fill: parent; topMargin: 64; bottomMargin: view.menuHeight }
        objectName: "menu page"
        controller: view.controller.page
    }
    LoadFailure {
        anchors { fill: parent; topMargin: 64; bottomMargin: view.menuHeight }
        visible: view.controller.failed
        text: "数据加载失败啦！点击页面刷新"
        onTapped: view.controller.tryAgain()
    }
    CustomNavBar { nav: view.controller.nav }
    Rectangle {
        y: 64
        width: view.width * Math.max(8, view.controller.page.progress) / 100
        height: 2
        visible: view.controller.page.loading
        color: Qt.lighter(Theme.color, 1.4)
    }
}

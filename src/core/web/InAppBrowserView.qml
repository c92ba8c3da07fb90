import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property ZVCommonLinkViewController controller

    color: "white"

    ViewHost {
        anchors { fill: parent; topMargin: bar.height }
        objectName: "browser page"
        controller: view.controller.wv
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
    Rectangle {
        id: line

        readonly property WebPage page: view.controller.wv

        y: bar.height - height
        width: view.width * (page.loading ? Math.max(8, page.progress) : 100) / 100
        height: 3
        color: "#7ed0ff"
        opacity: page.loading ? 1 : 0

        Behavior on width {
            enabled: line.page.loading
            NumberAnimation { duration: 200 }
        }
        Behavior on opacity {
            NumberAnimation { duration: 300 }
        }
    }
    LoadFailure {
        anchors { fill: parent; topMargin: bar.height - line.height }
        visible: view.controller.failed
        text: "数据加载失败啦！点击页面刷新"
        onTapped: view.controller.refreshLoading()
    }
    LoadingSign {
        anchors { fill: parent; topMargin: bar.height }
        text: "加载中..."
        shown: view.controller.retrying
    }
}

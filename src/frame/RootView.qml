import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property RootViewController controller

    color: "white"

    ChildLayer {
        anchors.fill: parent
        screens: view.controller.children
    }
    LoadFailure {
        anchors { fill: parent; topMargin: 64; bottomMargin: 49 }
        visible: view.controller.failed
        text: "数据加载失败啦！点击页面刷新"
        onTapped: view.controller.tryAgain()
    }
}

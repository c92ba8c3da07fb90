pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Article

Rectangle {
    id: view

    required property ListAndCardNewDetailViewController controller
    // 0 with the title bar in its place, 1 with it away.
    property real away: controller.fullScreen ? 1 : 0

    color: "white"

    Behavior on away {
        NumberAnimation { duration: view.away < 1 ? 500 : 400; easing.type: Easing.InOutQuad }
    }

    ArticleScroll {
        anchors { fill: parent; topMargin: Math.round(64 - 42 * view.away); bottomMargin: 50 }
        controller: view.controller
    }
    Rectangle {
        width: parent.width
        height: 22
        color: bar.color
    }
    Repeater {
        model: view.controller.failure === "" ? 0 : 1

        delegate: LoadFailure {
            y: bar.height
            width: view.width
            height: view.height - y
            text: view.controller.failure
            onTapped: view.controller.reloadNews()
        }
    }
    LoadingSign {
        anchors { fill: parent; topMargin: bar.height }
        text: "正在加载..."
        patience: view.controller.stored ? 400 : 0
        shown: view.controller.loading
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
        y: -height * view.away
        opacity: 1 - view.away
    }
}

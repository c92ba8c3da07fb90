pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Chat

Rectangle {
    id: view

    required property ChatViewController controller
    readonly property real tableBottom: input.visible ? input.barTop : height

    SideSwipeArea {
        y: bar.height
        width: view.width
        height: view.tableBottom - y
        onSwipedRight: view.controller.swipeDismissVC()

        ConversationTableView { anchors.fill: parent; table: view.controller.myTableViwe }
    }
    ChatInputBar {
        id: input

        anchors.fill: parent
        bar: view.controller.keyboard
        visible: !view.controller.needHiddenKeyBoard
    }
    ChatBar { id: bar; screen: view.controller }
    Repeater {
        model: view.controller.group ? 1 : 0
        delegate: GroupLayer {
            anchors.fill: parent
            group: view.controller.group
            tableBottom: view.tableBottom
        }
    }
}

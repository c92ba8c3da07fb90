pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Square

Rectangle {
    id: view

    required property HDMicroshareViewController controller

    HDShareTableView {
        objectName: "square feed"
        anchors { fill: parent; topMargin: bar.height; bottomMargin: view.controller.barHeight }
        refresh: view.controller.refresh
        model: view.controller.posts
        actions: view.controller.actions

        head: NewMessagesRow {
            width: view.width
            text: view.controller.newMessages
            icon: view.controller.newMessageIcon
            onTapped: view.controller.pushtoNewShare()
        }
        delegate: PostView { cells: view.controller.actions.cells }
    }
    CopyLabel { actions: view.controller.actions }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

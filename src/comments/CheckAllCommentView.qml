pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Comments

Rectangle {
    id: view

    required property CheckAllCommentViewController controller
    readonly property real barHeight: controller.textView ? 50 : 0

    color: "white"
    objectName: "all comments"

    SideSwipeArea {
        anchors.fill: parent
        onSwipedRight: view.controller.swipePress()
        onClicked: view.controller.fradeKeyBoardView()

        RefreshListView {
            id: list

            anchors { fill: parent; topMargin: 64; bottomMargin: view.barHeight }
            objectName: "comment list"
            refresh: view.controller.tableView
            model: view.controller.comments
            showsIndicator: false
            onScrollingChanged: if (scrolling) glide.stop()

            delegate: AllCommentCell {
                onTouched: view.controller.fradeKeyBoardView()
                onAnswered: view.controller.replyBtnPressed(record.commentId)
                onReplyAnswered: replyId => view.controller.respondToReply(record.commentId, replyId)
                onFolded: view.controller.readMoreSubComments(record.commentId)
            }

            // Below the last row.
            MouseArea {
                parent: list.contentItem
                y: list.contentY
                z: -1
                width: list.width
                height: list.height
                onClicked: view.controller.fradeKeyBoardView()
            }
        }
    }
    CustomNavBar { nav: view.controller.nav }

    NumberAnimation {
        id: glide

        property int row

        function toTop(wanted: int) {
            stop();
            row = wanted;
            from = list.contentY;
            list.positionViewAtIndex(row, ListView.Beginning);
            to = list.contentY;
            start();
        }

        target: list
        property: "contentY"
        duration: 250
        easing.type: Easing.OutCubic
        // The list only guesses the heights of rows that it passes.
        onFinished: list.positionViewAtIndex(row, ListView.Beginning)
    }
    Connections {
        target: view.controller

        function onTopWanted(row: int) { glide.toTop(row); }
    }
}

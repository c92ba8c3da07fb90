pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Comments

Rectangle {
    id: view

    required property CheckAllCommentViewController controller

    color: "white"
    objectName: "all comments"

    DragHandler {
        target: null
        yAxis.enabled: false
        onActiveChanged: if (!active && activeTranslation.x > 60) view.controller.swipePress()
    }
    RefreshListView {
        id: list

        anchors { fill: parent; topMargin: 64 }
        refresh: view.controller.tableView
        model: view.controller.comments

        delegate: CommentCell {
            required property int index

            numbered: true
            onTouched: view.controller.fradeKeyBoardView()
            onAnswered: view.controller.replyBtnPressed(index)
            onReplyAnswered: place => view.controller.respondToReply(index, place)
            onFolded: view.controller.readMoreSubComments(index)
        }

        NumberAnimation { id: scroll; target: list; property: "contentY"; duration: 250; easing.type: Easing.OutCubic }
        Connections {
            target: view.controller

            function onTopWanted(row: int) {
                const before = list.contentY;
                list.positionViewAtIndex(row, ListView.Beginning);
                scroll.from = before;
                scroll.to = list.contentY;
                scroll.restart();
            }
        }
    }
    CustomNavBar { nav: view.controller.nav }
}

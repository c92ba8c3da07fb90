pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

// The rows of a conversation. It begins at the newest, and is pulled down for older ones.
Rectangle {
    id: view

    required property ConversationTable table
    // The reader stands at the newest row, and stays there when the input bar takes room or gives it back.
    property bool followsEnd: true
    property bool placing: false

    function endY(): real {
        const first = list.originY - list.topMargin;
        return Math.max(first, list.originY + list.contentHeight + list.bottomMargin - list.height);
    }

    function jumpToEnd() {
        glide.stop();
        placing = true;
        list.placeAtEnd();
        placing = false;
        followsEnd = true;
    }

    // Rows far from sight have no sure place, so the glide covers half a screen at most.
    function glideToEnd() {
        if (list.dragging) return;
        list.forceLayout();
        const before = list.contentY;
        jumpToEnd();
        glide.to = list.contentY;
        glide.from = Math.max(before, glide.to - list.height / 2);
        if (glide.from < glide.to) glide.start();
    }

    color: Colors.tableGround

    Component.onCompleted: jumpToEnd()

    RefreshListView {
        id: list

        objectName: "conversation"
        anchors.fill: parent
        refresh: view.table.refresh
        model: view.table.cells
        currentIndex: -1
        delegate: MessageRow { table: view.table }

        onHeightChanged: if (view.followsEnd) view.jumpToEnd()
        onBottomMarginChanged: if (view.followsEnd) view.jumpToEnd()
        onContentYChanged: if (!view.placing && !glide.running) view.followsEnd = view.endY() - contentY < 2
        onScrollingChanged: {
            if (scrolling) glide.stop();
            if (scrolling) view.table.dragBegan();
            else view.table.dragEnded();
        }
    }
    NumberAnimation {
        id: glide

        target: list
        property: "contentY"
        duration: 250
        easing.type: Easing.OutCubic
        onFinished: view.jumpToEnd()
    }
    PlaceKeeper { id: keeper; list: list; followsRows: false }
    Binding {
        target: view.table
        property: "scrolledUp"
        value: !view.followsEnd && view.endY() - list.contentY > 100
    }
    Connections {
        target: view.table

        function onLastRowWanted(animated: bool) {
            if (animated) view.glideToEnd();
            else view.jumpToEnd();
        }
        function onOlderRowsComing(row: int) {
            keeper.holdFrom(row);
        }
        function onOlderRowsCame(count: int) {
            if (keeper.row >= 0) keeper.put(keeper.row + count, keeper.distance);
        }
    }
}

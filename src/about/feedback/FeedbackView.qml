pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.About

Rectangle {
    id: view

    required property ZVFeedbackViewController controller
    readonly property real keyboardHeight: input.field.editing ? Keyboard.height : 0

    // Glides over the last screenful at most: the heights of rows far away are only guessed.
    function showEnd() {
        glide.stop();
        list.cancelFlick();
        list.forceLayout();
        const before = list.contentY;
        list.placeAtEnd();
        glide.to = list.contentY;
        glide.from = Math.max(Math.min(before, glide.to), glide.to - list.height);
        glide.start();
    }

    objectName: "feedback"
    color: Colors.tableGround

    KeyFence {
        inFront: view.controller.appeared

        RefreshListView {
            id: list

            function distanceToEnd(): real { return originY + contentHeight + bottomMargin - height - contentY; }

            objectName: "conversation"
            // The keyboard and a growing bar push it up under the navigation bar.
            y: input.y - height
            width: view.width
            height: view.height - bar.height - input.height + input.growth
            refresh: view.controller.refresh
            model: view.controller.rows
            keepsPlace: true
            onDragStarted: glide.stop()

            delegate: ZVFBMessageCell {
                width: list.width
                onTapped: view.controller.hiddenKeyBoard()
            }

            MouseArea {
                parent: list.contentItem
                y: list.contentY
                width: list.width
                height: list.height
                onClicked: view.controller.hiddenKeyBoard()
            }
        }
        FeedbackInputBar {
            id: input

            y: view.height - view.keyboardHeight - height
            width: view.width
            input: view.controller.messageInputView
        }
        CustomNavBar { id: bar; nav: view.controller.nav }
    }
    NumberAnimation { id: glide; target: list; property: "contentY"; duration: 300; easing.type: Easing.OutCubic }
    // When the list has heard of its new rows.
    Timer { id: toEnd; interval: 1; onTriggered: view.showEnd() }
    Connections {
        target: view.controller

        function onEndWanted(glides: bool) { glides ? toEnd.restart() : list.placeAtEnd(); }
        function onNewestComing() {
            if (glide.running || list.distanceToEnd() < 1) toEnd.restart();
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Square

Rectangle {
    id: view

    required property HDParticularsViewController controller

    HDShareTableView {
        objectName: "timeline"
        anchors { fill: parent; topMargin: bar.height }
        refresh: view.controller.refresh
        model: view.controller.timeline
        actions: view.controller.actions

        head: Item {
            width: view.width
            height: view.controller.master ? 0 : introduction.height

            UserIntroduction {
                id: introduction

                width: parent.width
                visible: !view.controller.master
                header: view.controller.header
            }
            PlainText {
                y: view.controller.master ? 415 : 265
                width: parent.width
                height: 54
                visible: view.controller.nodata && !view.controller.refresh.failed
                text: "暂无内容"
                color: PostColors.label
                font.pixelSize: 17
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
        delegate: PostView {
            cells: view.controller.actions.cells
            ListView.onReused: x = 0 // it may have slid away
        }
        remove: Transition {
            NumberAnimation { property: "x"; to: view.width; duration: 450; easing.type: Easing.InCubic }
        }
        removeDisplaced: Transition {
            SequentialAnimation {
                PauseAnimation { duration: 350 }
                NumberAnimation { property: "y"; duration: 200; easing.type: Easing.OutCubic }
            }
        }
    }
    CopyLabel { actions: view.controller.actions }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

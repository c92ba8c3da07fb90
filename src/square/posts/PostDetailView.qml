pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Square

Rectangle {
    id: view

    required property HDSquareDetailController controller

    ListView {
        id: list

        objectName: "post detail"
        anchors { fill: parent; topMargin: bar.height }
        clip: true
        pixelAligned: true
        topMargin: 10
        bottomMargin: 10 + Foot.room
        model: view.controller.rows
        delegate: PostView { cells: view.controller.actions.cells; sightTop: list.contentY - y }
        onDragStarted: wheel.halt()

        BesideThePosts { list: list; actions: view.controller.actions }
        WheelScroller {
            id: wheel

            readonly property bool moves: rolling || list.dragging

            parent: list
            anchors.fill: parent
            list: list
            onMovesChanged: if (moves) view.controller.actions.changePopView()
        }
    }
    Tappable {
        x: (view.width - width) / 2
        y: bar.height + 95
        width: 150
        height: face.height
        visible: view.controller.nodataText !== ""
        Accessible.name: view.controller.nodataText
        onTapped: view.controller.getData()

        Column {
            id: face

            width: parent.width

            NamedPicture { x: 25; width: 100; height: 100; name: "HDfail" }
            PlainText {
                width: parent.width
                topPadding: 12
                text: view.controller.nodataText
                color: PostColors.label
                font.pixelSize: 16
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
        }
    }
    CopyLabel { actions: view.controller.actions }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

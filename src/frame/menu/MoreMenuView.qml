pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

// What the main menu has no room for.
Rectangle {
    id: view

    required property MenuViewController controller

    color: Colors.ground

    HomeTitle {
        id: bar

        title: view.controller.title
    }
    GridView {
        id: grid

        anchors { fill: parent; topMargin: bar.height + 12; leftMargin: 10; rightMargin: 10 }
        bottomMargin: Foot.room
        cellWidth: width / 3
        cellHeight: 104
        clip: true
        model: view.controller.menus

        delegate: Tappable {
            id: cell

            required property menuRecord record
            required property int index

            width: grid.cellWidth
            height: grid.cellHeight
            objectName: "menu:" + record.title
            Accessible.name: record.title
            pressedOpacity: 1
            onTapped: view.controller.choose(index)

            Rectangle {
                anchors { fill: parent; margins: 4 }
                radius: 8
                color: cell.pressed ? Colors.pressed : "white"
            }
            Rectangle {
                id: sign

                anchors.horizontalCenter: parent.horizontalCenter
                y: 16
                width: 46
                height: 46
                radius: 23
                color: Qt.alpha(Theme.color, 0.12)

                Icon {
                    anchors.centerIn: parent
                    size: 26
                    glyph: cell.record.icon
                    color: Theme.color
                }
            }
            PlainText {
                anchors { horizontalCenter: parent.horizontalCenter; top: sign.bottom; topMargin: 8 }
                width: parent.width - 16
                text: cell.record.title
                horizontalAlignment: Text.AlignHCenter
                elide: Text.ElideRight
                font.pixelSize: 13
            }
            NewsPoint {
                anchors { right: sign.right; top: sign.top }
                name: cell.record.title
                visible: cell.record.pointed
            }
        }
    }
}

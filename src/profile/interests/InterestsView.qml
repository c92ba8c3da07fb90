pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Profile

Rectangle {
    id: view

    required property ZVIHViewController controller
    readonly property color accent: controller.nav.accent

    objectName: "interests"
    color: "white"

    GridView {
        id: grid

        anchors { fill: parent; topMargin: bar.height; leftMargin: 8 }
        cellWidth: width / 4
        cellHeight: 56
        topMargin: 75
        bottomMargin: (count % 4 === 0 ? 51 : -5) + Foot.room
        clip: true
        model: view.controller.buttons

        delegate: Tappable {
            id: tag

            required property interestButton record

            objectName: (record.isCheck ? "chosen:" : "tag:") + record.title
            width: grid.cellWidth - 8
            height: 30
            Accessible.role: Accessible.CheckBox
            Accessible.name: record.title
            Accessible.checked: record.isCheck
            onTapped: view.controller.setIntersetState(record.interestId)

            Rectangle {
                anchors.fill: parent
                radius: 4
                color: tag.record.isCheck ? Qt.alpha(view.accent, 0.14) : Colors.lightGround
                border.color: tag.record.isCheck ? view.accent : Colors.outline
            }
            PlainText {
                anchors { fill: parent; margins: 3 }
                text: tag.record.title
                color: "black"
                font.pixelSize: 15
                elide: Text.ElideRight
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
            Rectangle {
                x: parent.width - 10
                y: -5
                width: 14
                height: 14
                radius: 7
                color: view.accent
                visible: tag.record.isCheck

                Icon { anchors.centerIn: parent; size: 11; glyph: "check"; color: "white" }
            }
        }

        PlainText {
            parent: grid.contentItem
            x: 7
            y: 6 - grid.topMargin
            width: 290
            height: 45
            text: "您的兴趣设置越多，获得推荐的内容越丰富哦！(至少3项)"
            font.pixelSize: 17
            wrapMode: Text.Wrap
            maximumLineCount: 2
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
    }
    WheelScroller {
        anchors.fill: grid
        list: grid
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

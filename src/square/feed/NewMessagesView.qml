pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Square

Rectangle {
    id: view

    required property HDNewMessListViewController controller

    ListView {
        id: list

        anchors { fill: parent; topMargin: bar.height }
        clip: true
        bottomMargin: Foot.room
        model: view.controller.rows

        delegate: Tappable {
            id: row

            required property squareMessageRow record

            width: list.width
            height: record.height
            pressedColor: Colors.pressed
            objectName: "message of " + record.title
            onTapped: view.controller.choose(record)

            Picture { x: 10; y: 2; width: 40; height: 40; address: row.record.avator; placeholder: "person" }
            PlainText {
                x: 55
                y: 2
                width: 100
                height: 20
                text: row.record.title
                font.pixelSize: 14
                maximumLineCount: 1
                elide: Text.ElideRight
                verticalAlignment: Text.AlignVCenter
            }
            PlainText {
                x: 55
                y: 22
                height: 20
                visible: row.record.praise
                text: "赞"
                color: "black"
                font.pixelSize: 12
                verticalAlignment: Text.AlignVCenter
            }
            HDOHAttributedLabel {
                x: 55
                y: 22
                content: row.record.subTitle
                Accessible.name: text
            }
            Hairline { x: 55; y: row.height - height; width: row.width - x }
        }

        WheelScroller { parent: list; anchors.fill: parent; list: list }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

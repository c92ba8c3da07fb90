pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

// Chooses one of the two pages; a red point tells of new tasks on the second.
Rectangle {
    id: control

    required property color tint
    required property int segment
    required property bool marked

    signal chosen(int item)

    width: 280
    height: 35
    radius: 5
    color: tint

    Row {
        x: 1
        y: 1
        spacing: 1

        Repeater {
            model: ["金币是什么", "赚金币"]

            delegate: Tappable {
                id: item

                required property string modelData
                required property int index
                readonly property bool current: index === control.segment

                width: Math.floor((control.width - 3 + index) / 2)
                height: control.height - 2
                radius: 4
                color: current ? control.tint : "white"
                pressedColor: current ? control.tint : Colors.pressed
                Accessible.name: modelData
                onTapped: if (!current) control.chosen(index)

                PlainText {
                    anchors.centerIn: parent
                    text: item.modelData
                    color: item.current ? "white" : control.tint
                    font { pixelSize: 17; bold: true }
                }
            }
        }
    }
    RedPoint {
        objectName: "new tasks"
        x: 260
        y: 5
        width: 5
        visible: control.marked
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

// Chooses one of a few words.
Rectangle {
    id: control

    required property var words
    required property int current
    required property color tint
    property font font
    property int growth: 0 // each word is so much larger than the one before it

    signal chosen(int item)

    height: 35
    radius: 5
    color: "white"
    border.color: tint

    Rectangle {
        x: control.current * width
        width: control.width / control.words.length
        height: control.height
        radius: control.radius
        color: control.tint

        Behavior on x {
            NumberAnimation { duration: 150; easing.type: Easing.OutCubic }
        }
    }
    Repeater {
        model: control.words

        delegate: Tappable {
            id: item

            required property string modelData
            required property int index

            x: index * width
            width: control.width / control.words.length
            height: control.height
            Accessible.name: modelData
            onTapped: if (index !== control.current) control.chosen(index)

            PlainText {
                anchors.centerIn: parent
                text: item.modelData
                color: item.index === control.current ? "white" : control.tint
                font { pixelSize: control.font.pixelSize + item.index * control.growth; bold: control.font.bold }
            }
        }
    }
}

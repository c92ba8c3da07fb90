pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.News

// The names of the columns in a row; the chosen one stands out and stays in sight. A few share the width.
Rectangle {
    id: strip

    required property SegmentView segment
    required property int current
    readonly property Item chosenName: names.children[Math.min(current, repeater.count - 1)] ?? null

    signal chosen(int index)

    height: segment.height
    visible: height > 0
    color: "white"

    Hairline { y: parent.height - 1; color: Colors.edge }
    Flickable {
        id: reel

        readonly property real middle: strip.chosenName ? strip.chosenName.x + strip.chosenName.width / 2 : 0
        readonly property real wantedX: Math.max(0, Math.min(middle - width / 2, contentWidth - width))

        anchors.fill: parent
        contentWidth: names.width
        boundsBehavior: Flickable.StopAtBounds
        onWantedXChanged: {
            follow.to = wantedX;
            follow.restart();
        }

        NumberAnimation { id: follow; target: reel; property: "contentX"; duration: 200 }
        Row {
            id: names

            Repeater {
                id: repeater

                model: strip.segment.partDataSoureArray

                delegate: Tappable {
                    id: name

                    required property string modelData
                    required property int index

                    width: Math.max(label.implicitWidth + 28, Math.floor(strip.width / Math.max(repeater.count, 1)))
                    height: strip.height
                    objectName: "segment:" + modelData
                    Accessible.role: Accessible.PageTab
                    Accessible.name: modelData
                    onTapped: strip.chosen(index)

                    PlainText {
                        id: label

                        anchors.centerIn: parent
                        text: name.modelData
                        color: name.index === strip.current ? Theme.selectedPart : Colors.softText
                        font.pixelSize: 15
                    }
                    RedPoint {
                        x: label.x + label.width + 2
                        y: 7
                        objectName: "point:" + name.modelData
                        visible: strip.segment.points[name.index] === true
                    }
                }
            }
        }
        Rectangle {
            x: Math.round(reel.middle - width / 2)
            y: strip.height - height
            width: 28
            height: 3
            radius: 1.5
            color: Theme.selectedPart

            Behavior on x {
                NumberAnimation { duration: 200; easing.type: Easing.OutCubic }
            }
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.News

// The names of the columns in a row; the chosen one stands out and stays in sight.
ListView {
    id: strip

    required property SegmentView segment
    required property int current

    signal chosen(int index)

    height: count > 1 ? 36 : 0
    orientation: ListView.Horizontal
    clip: true
    model: segment.partDataSoureArray
    currentIndex: current
    highlightMoveDuration: 200
    highlightRangeMode: ListView.ApplyRange
    preferredHighlightBegin: width / 3
    preferredHighlightEnd: width * 2 / 3

    delegate: Item {
        id: name

        required property string modelData
        required property int index
        readonly property bool current: index === strip.current

        width: label.implicitWidth + 28
        height: strip.height
        objectName: "segment:" + modelData
        Accessible.role: Accessible.PageTab
        Accessible.name: modelData

        Text {
            id: label

            anchors.centerIn: parent
            text: name.modelData
            textFormat: Text.PlainText
            color: name.current ? Theme.selectedPart : "#5b626b"
            font { pixelSize: 15; bold: name.current }
        }
        Rectangle {
            x: label.x + label.width + 2
            y: 7
            width: 6
            height: 6
            radius: 3
            color: "#ff3b30"
            objectName: "point:" + name.modelData
            visible: strip.segment.points[name.index] === true
        }
        Rectangle {
            anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
            width: label.implicitWidth
            height: 2
            color: Theme.selectedPart
            visible: name.current
        }
        TapHandler { onTapped: strip.chosen(name.index) }
    }
}

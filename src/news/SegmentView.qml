pragma ComponentBehavior: Bound

import QtQuick
import News.Core

// The names of the columns in a row; the chosen one stands out and stays in sight.
ListView {
    id: segment

    required property var names
    required property int current

    signal chosen(int index)

    height: names.length > 1 ? 36 : 0
    orientation: ListView.Horizontal
    clip: true
    model: names
    currentIndex: current
    highlightMoveDuration: 200
    highlightRangeMode: ListView.ApplyRange
    preferredHighlightBegin: width / 3
    preferredHighlightEnd: width * 2 / 3

    delegate: Item {
        id: name

        required property string modelData
        required property int index
        readonly property bool current: index === segment.current

        width: label.implicitWidth + 28
        height: segment.height
        objectName: "segment:" + modelData

        Text {
            id: label

            anchors.centerIn: parent
            text: name.modelData
            textFormat: Text.PlainText
            color: name.current ? Theme.selectedPart : "#5b626b"
            font { pixelSize: 15; bold: name.current }
        }
        Rectangle {
            anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
            width: label.implicitWidth
            height: 2
            color: Theme.selectedPart
            visible: name.current
        }
        TapHandler { onTapped: segment.chosen(name.index) }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

// Texts that run through from the right, twice.
Item {
    id: ticker

    required property var texts
    // It stands still while nobody sees it.
    required property bool running
    readonly property real pointsPerMillisecond: 0.05

    clip: true

    Row {
        id: strip

        objectName: "ticker"
        height: parent.height
        x: parent.width
        onWidthChanged: run.restart()

        Repeater {
            model: ticker.texts

            delegate: PlainText {
                required property string modelData

                height: strip.height
                text: modelData + "  "
                color: "#f08a24"
                font.pixelSize: 13
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
    NumberAnimation {
        id: run

        target: strip
        property: "x"
        from: ticker.width
        to: -strip.width
        duration: (from - to) / ticker.pointsPerMillisecond
        loops: 2
        paused: running && !ticker.running
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// Draws a screen's navigation bar, status bar included.
Rectangle {
    id: bar

    required property CustomNav nav

    width: 320
    height: 64
    color: nav.color

    // What lies under the bar takes no taps through it.
    MouseArea {
        anchors.fill: parent
    }
    Hairline { y: bar.height - 1; color: Colors.edge; visible: bar.nav.white }
    Repeater {
        model: bar.nav.parts

        delegate: NavPartView {
            required property NavPart modelData

            part: modelData
            ink: modelData.title ? bar.nav.titleInk : bar.nav.ink
        }
    }
}

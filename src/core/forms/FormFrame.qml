import QtQuick
import News.Kit
import News.Core

// The common look of forms: the bar, and below it a quiet ground on which a tap ends typing.
Rectangle {
    id: frame

    required property FormScreen screen
    // What Return does when the form is filled in.
    property FormControl mainButton: null
    default property alias content: area.data

    color: Colors.ground
    Foot.keptFree: true
    palette.highlight: screen.nav.accent // reaches all fields and buttons

    KeyFence {
        id: fence

        inFront: frame.screen.appeared && !frame.screen.covered
        onConfirmed: frame.mainButton?.use()

        MouseArea {
            anchors.fill: parent
            onClicked: fence.endTyping()
        }
        Item {
            id: area

            anchors { fill: parent; topMargin: bar.height }
        }
        CustomNavBar {
            id: bar

            nav: frame.screen.nav
        }
    }
    Connections {
        target: frame.screen

        function onKeyboardUnwanted() { fence.endTyping(); }
    }
    // A second tap, while the next screen still slides in, would open it twice.
    MouseArea {
        anchors.fill: parent
        visible: frame.screen.covered
    }
}

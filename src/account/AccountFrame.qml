import QtQuick
import News.Core

// The common look of the account screens: the bar, and below it a quiet ground on which a tap ends typing.
Rectangle {
    id: frame

    required property CustomNav nav
    default property alias content: area.data

    color: "#f4f5f7"

    MouseArea {
        anchors.fill: parent
        onClicked: frame.forceActiveFocus()
    }
    Item {
        id: area

        anchors { fill: parent; topMargin: 64 }
    }
    CustomNavBar { nav: frame.nav }
}

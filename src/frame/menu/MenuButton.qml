import QtQuick
import News.Kit
import News.Core
import News.Frame

// One entry of a bar at the bottom: its sign, its name, and a point while something new waits there.
Tappable {
    id: button

    property string title
    property string icon
    property bool pointed
    property bool chosen

    Accessible.role: Accessible.PageTab
    Accessible.name: title
    Accessible.selected: chosen
    pressedOpacity: 1

    Icon {
        id: sign

        anchors.horizontalCenter: parent.horizontalCenter
        y: 6
        size: 24
        glyph: button.icon
        color: button.chosen ? Theme.color : Colors.quietText
        scale: button.pressed ? 0.88 : 1

        Behavior on scale {
            NumberAnimation { duration: 90 }
        }
    }
    PlainText {
        anchors { horizontalCenter: parent.horizontalCenter; top: sign.bottom; topMargin: 2 }
        width: parent.width - 4
        text: button.title
        color: sign.color
        font.pixelSize: 11
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignHCenter
    }
    NewsPoint {
        x: sign.x + sign.width - 5
        y: 4
        name: button.title
        visible: button.pointed
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Profile

// One line of the profile's card.
Tappable {
    id: row

    required property string title

    width: parent.width
    height: 40
    radius: 5
    color: "white"
    pressedColor: Colors.pressed
    Accessible.name: title

    Hairline { x: 9; visible: !row.Positioner.isFirstItem }
    PlainText {
        x: 9
        anchors.verticalCenter: parent.verticalCenter
        text: row.title
        color: "black"
        font.pixelSize: 15
    }
    RowArrow {}
}

import QtQuick
import News.Kit
import News.Core

// A box that is ticked or not, with its meaning beside it.
FormControl {
    id: tick

    property bool ticked: false

    width: implicitContentWidth
    height: 24
    Accessible.role: Accessible.CheckBox
    Accessible.checked: ticked

    contentItem: Row {
        spacing: 5
        opacity: tick.pressed ? 0.6 : 1

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            size: 18
            glyph: tick.ticked ? "check_box" : "check_box_outline_blank"
            color: tick.ticked ? tick.palette.highlight : Colors.placeholder
        }
        PlainText {
            anchors.verticalCenter: parent.verticalCenter
            text: tick.text
            color: Colors.softText
            font.pixelSize: 13
        }
    }
}

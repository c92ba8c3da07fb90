import QtQuick
import News.Kit

// Stands above the feed's posts while pushed messages wait; without a text it takes no room.
Item {
    id: row

    required property string text
    required property string icon

    signal tapped

    height: text === "" ? 0 : 80
    visible: text !== ""

    Tappable {
        x: row.visible ? 85 : row.width
        y: 18
        width: 150
        height: 44
        radius: 2
        color: "#575757"
        objectName: "new messages"
        Accessible.name: row.text
        onTapped: row.tapped()

        Behavior on x {
            NumberAnimation { duration: 250; easing.type: Easing.OutCubic }
        }

        Picture { x: 5; y: 3; width: 37; height: 37; address: row.icon; placeholder: "person" }
        PlainText {
            x: 52
            y: 2
            width: 80
            height: 37
            text: row.text
            color: "white"
            font.pixelSize: 12
            verticalAlignment: Text.AlignVCenter
        }
        Icon { x: 128; y: 12; glyph: "chevron_right"; size: 18; color: Colors.faintSign }
    }
}

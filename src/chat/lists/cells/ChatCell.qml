import QtQuick
import News.Kit
import News.Core
import News.Chat

// What the cells of the chat's lists share: the framed photo with its badge, the name, and the line below.
Tappable {
    id: cell

    required property chatListRow record
    property real nameX: 60
    property real nameRoom: 170
    property int nameSize: 15
    readonly property real nameEnd: label.x + label.contentWidth

    width: 320
    height: record.frames.height
    color: record.pinned ? "#e6fcf4" : "white"
    pressedOpacity: 1
    objectName: "row:" + record.prefix + record.name
    // Its first click may have brought another row under the finger, so the second is no tap.
    onDoubleClicked: mouse => mouse.accepted = true

    Rectangle {
        x: 10
        y: cell.record.frames.photoY
        width: 42
        height: 42
        color: Colors.outline

        Rectangle {
            anchors { fill: parent; margins: 1 }
            color: photo.loaded || cell.record.picture === "" ? Colors.outline : Pictures.color(cell.record.picture)

            NamedPicture {
                anchors { fill: parent; margins: 7 }
                visible: !photo.loaded
                name: cell.record.picture
                color: "white"
            }
            Picture { id: photo; anchors.fill: parent; address: cell.record.photo; placeholder: ""; ground: "transparent" }
            UnreadBadge { objectName: "badge:" + cell.record.name; badge: cell.record.badge }
        }
    }
    OneLineText {
        id: label

        x: cell.nameX
        y: cell.record.frames.nameY
        width: cell.nameRoom
        text: cell.record.name
        color: "#525252"
        font.pixelSize: cell.nameSize
    }
    Hairline { x: 15; y: cell.height - 1 }
}

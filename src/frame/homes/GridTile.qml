import QtQuick
import News.Kit
import News.Frame

// A column in the grid, in its own colours and style.
Tappable {
    id: tile

    required property columnCell record
    readonly property bool pictured: record.style !== 0 && record.image !== ""
    readonly property bool covered: pictured && record.style === 2
    readonly property int nameHeight: 34

    objectName: "column:" + record.name
    Accessible.name: record.name
    pressedOpacity: 1

    Rectangle {
        id: card

        anchors { fill: parent; margins: 5 }
        radius: 10
        color: "white"
        scale: tile.pressed ? 0.96 : 1

        Behavior on scale {
            NumberAnimation { duration: 100 }
        }
        Rectangle {
            anchors { fill: parent; margins: rim.border.width }
            color: tile.record.ground

            ColumnBadge {
                anchors { centerIn: parent; verticalCenterOffset: -tile.nameHeight / 2 + 4 }
                width: Math.round(parent.height / 2)
                visible: !picture.loaded
                record: tile.record
            }
            Picture {
                id: picture

                anchors { fill: parent; bottomMargin: tile.covered ? 0 : tile.nameHeight }
                address: tile.pictured ? tile.record.image : ""
                ground: "transparent"
                placeholder: ""
            }
            Rectangle {
                anchors { fill: name; topMargin: -16; leftMargin: -6; rightMargin: -6 }
                visible: tile.covered && picture.loaded
                gradient: Gradient {
                    GradientStop { position: 0; color: Qt.alpha(tile.record.ground, 0) }
                    GradientStop { position: 1; color: Qt.alpha(tile.record.ground, 0.9) }
                }
            }
            PlainText {
                id: name

                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: 6; rightMargin: 6 }
                height: tile.nameHeight
                text: tile.record.name
                color: tile.record.ink
                font { pixelSize: 16; bold: true }
                elide: Text.ElideRight
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
        // Lies over the picture and so rounds its corners.
        Rectangle {
            id: rim

            anchors.fill: parent
            radius: card.radius
            color: "transparent"
            border { color: "white"; width: 3 }
        }
        NewsPoint {
            anchors { right: parent.right; top: parent.top; margins: 9 }
            name: tile.record.name
            visible: tile.record.pointed
            color: tile.record.reddish ? "#ffd60a" : Colors.warning
        }
    }
}

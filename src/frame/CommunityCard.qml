pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

// A column as a card: picture, icon and name, and its newest headlines.
Rectangle {
    id: card

    required property columnCell record

    signal tapped

    height: content.height + 14
    radius: 8
    color: touch.pressed ? "#eef0f2" : "white"
    objectName: "column:" + record.name
    Accessible.role: Accessible.Button
    Accessible.name: record.name

    Column {
        id: content

        width: parent.width
        spacing: 8

        Item {
            width: parent.width
            height: 92

            Picture {
                anchors.fill: parent
                address: card.record.image
                ground: card.record.ground
            }
            Rectangle {
                width: parent.width
                height: 40
                anchors.bottom: parent.bottom
                gradient: Gradient {
                    GradientStop { position: 0; color: Qt.alpha(card.record.ground, 0) }
                    GradientStop { position: 1; color: card.record.ground }
                }
            }
            Text {
                anchors { left: parent.left; leftMargin: 12; bottom: parent.bottom; bottomMargin: 8 }
                text: card.record.name
                textFormat: Text.PlainText
                color: card.record.ink
                font { pixelSize: 18; bold: true }
            }
            ColumnPoint { anchors { right: parent.right; top: parent.top; margins: 10 } pointed: card.record.pointed }
        }
        Repeater {
            model: card.record.headlines

            delegate: Text {
                required property string modelData

                x: 12
                width: content.width - 24
                text: modelData
                textFormat: Text.PlainText
                color: "#4a4f57"
                font.pixelSize: 14
                elide: Text.ElideRight
                maximumLineCount: 1
            }
        }
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        onClicked: card.tapped()
    }
}

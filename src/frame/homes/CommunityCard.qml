pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Frame

// A column as a card: icon and name, its newest headlines, and its picture beside them.
Tappable {
    id: card

    required property columnCell record
    readonly property bool hasNews: record.headlines.length > 0

    height: hasNews ? 112 : 52
    radius: 8
    color: "white"
    pressedColor: Colors.pressed
    objectName: "column:" + record.name
    Accessible.name: record.name

    ColumnBadge {
        x: 12
        y: 12
        width: 28
        record: card.record
    }
    PlainText {
        id: name

        x: 50
        width: Math.min(implicitWidth, card.width - 100)
        height: 52
        text: card.record.name
        font { pixelSize: 17; bold: true }
        elide: Text.ElideRight
        verticalAlignment: Text.AlignVCenter
    }
    NewsPoint {
        anchors { left: name.right; leftMargin: 5; verticalCenter: name.verticalCenter }
        name: card.record.name
        visible: card.record.pointed
    }
    RowArrow { anchors.verticalCenter: name.verticalCenter }
    Picture {
        id: picture

        x: 12
        y: 50
        width: 72
        height: 50
        visible: card.hasNews && address !== ""
        address: card.record.image
    }
    Column {
        anchors { left: picture.visible ? picture.right : parent.left; right: parent.right; margins: 10 }
        y: picture.y

        Repeater {
            model: card.record.headlines

            delegate: PlainText {
                required property string modelData
                required property int index

                width: parent ? parent.width : 0
                height: picture.height / 2
                text: modelData
                color: index === 0 ? Colors.text : Colors.quietText
                font.pixelSize: 14
                elide: Text.ElideRight
                maximumLineCount: 1
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
}

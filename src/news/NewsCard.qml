pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// One item as a card: a large picture, the title and the summary below it.
Item {
    id: place

    required property newsRow record
    readonly property bool pictured: record.picture !== ""

    signal tapped
    signal played

    width: 320
    height: card.height + 10
    objectName: "news:" + record.title
    Accessible.role: Accessible.Button
    Accessible.name: record.title

    Rectangle {
        id: card

        x: 10
        y: 10
        width: parent.width - 20
        height: texts.y + texts.height + 12
        radius: 4
        color: tap.pressed ? "#f6f7f8" : "white"
        border { width: 1; color: "#e2e5e8" }

        Picture {
            id: picture

            x: 1
            y: 1
            width: parent.width - 2
            height: place.pictured ? 150 : 0
            visible: place.pictured
            address: place.record.picture
        }
        Column {
            id: texts

            x: 12
            y: picture.height + 12
            width: parent.width - 24
            spacing: 6

            Text {
                width: parent.width
                text: place.record.title
                textFormat: Text.PlainText
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                font { pixelSize: 17; bold: true }
                color: place.record.read ? "#999999" : "#333333"
            }
            Text {
                width: parent.width
                visible: text !== ""
                text: place.record.content
                textFormat: Text.PlainText
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                font.pixelSize: 13
                lineHeight: 18
                lineHeightMode: Text.FixedHeight
                color: "#8a9099"
            }
            NewsMarks { record: place.record }
        }
        TapHandler { id: tap; onTapped: place.tapped() }
        Loader {
            active: place.record.kind === 2
            anchors { right: parent.right; bottom: texts.top; margins: 20 }
            sourceComponent: PlayButton { objectName: "play:" + place.record.title; onTapped: place.played() }
        }
    }
}

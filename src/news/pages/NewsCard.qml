import QtQuick
import News.Kit
import News.Core

// One item as a card: a large picture, the title and the summary below it.
Item {
    id: place

    required property newsRow record
    readonly property bool pictured: record.picture !== "" || record.sound

    signal tapped
    signal played

    width: 320
    height: card.height + 10
    objectName: "news:" + record.title

    Tappable {
        id: card

        x: 10
        y: 10
        width: parent.width - 20
        height: texts.y + texts.height + 12
        enabled: place.record.takesTap
        radius: 4
        color: "white"
        pressedColor: Colors.pressed
        Accessible.name: place.record.title
        onTapped: place.tapped()

        Picture {
            id: picture

            width: parent.width
            height: place.pictured ? 150 : 0
            visible: place.pictured
            address: place.record.picture

            PlayButton { anchors.centerIn: parent; record: place.record; onTapped: place.played() }
        }
        Column {
            id: texts

            x: 12
            y: picture.height + 12
            width: parent.width - 24
            spacing: 6

            PlainText {
                width: parent.width
                text: place.record.title
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                font { pixelSize: 16; bold: true }
                color: place.record.read ? Colors.faintText : Colors.text
            }
            PlainText {
                width: parent.width
                visible: text !== ""
                text: place.record.content
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                font.pixelSize: 13
                lineHeight: 18
                lineHeightMode: Text.FixedHeight
                color: Colors.quietText
            }
            NewsMarks { record: place.record }
        }
    }
}

import QtQuick
import News.Kit

// What another app would get: picture, title, text and link. Long words scroll.
HandOverBox {
    id: card

    Rectangle {
        width: parent.width
        height: Math.min(260, Math.max(words.height, picture.visible ? picture.height : 0) + 20)
        radius: 6
        border.color: Colors.edge

        Image {
            id: picture

            objectName: "shared picture"
            x: 10
            y: 10
            width: 56
            height: 56
            visible: card.sheet.hasPicture
            source: card.sheet.picture
            fillMode: Image.PreserveAspectFit
            cache: false
        }
        Flickable {
            anchors { fill: parent; margins: 10; leftMargin: picture.visible ? 76 : 10 }
            contentHeight: words.height
            boundsBehavior: Flickable.StopAtBounds
            clip: true

            Column {
                id: words

                width: parent.width
                spacing: 6

                PlainText {
                    width: parent.width
                    visible: text !== ""
                    text: card.sheet.topic
                    font { pixelSize: 15; bold: true }
                    wrapMode: Text.Wrap
                }
                PlainText {
                    objectName: "shared text"
                    width: parent.width
                    visible: text !== ""
                    text: card.sheet.text
                    color: Colors.softText
                    font.pixelSize: 13
                    lineHeight: 1.15
                    wrapMode: Text.Wrap
                }
                PlainText {
                    width: parent.width
                    visible: text !== ""
                    text: card.sheet.link
                    color: Colors.link
                    font.pixelSize: 12
                    wrapMode: Text.WrapAnywhere
                }
            }
        }
    }
}

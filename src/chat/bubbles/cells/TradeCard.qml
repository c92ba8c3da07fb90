import QtQuick
import News.Kit
import News.Core
import News.Chat

// The goods that a conversation is about, with the shop's name below.
Item {
    id: card

    required property messageCell record
    readonly property rect nameFrame: record.shopLabel
    readonly property rect lineFrame: record.shopLine

    Rectangle {
        objectName: "trade card"
        x: 20
        y: 30
        width: 280
        height: 80
        radius: 4
        border.color: "#dbdbdb"

        Picture {
            x: 11
            y: 10
            width: 60
            height: 60
            address: card.record.cardPicture
            placeholder: Pictures.glyph("cc_btn_image_pressed")
        }
        PlainText {
            x: 86
            y: 10
            width: 184
            text: card.record.title
            color: "#595959"
            font.pixelSize: 14
            horizontalAlignment: Text.AlignLeft
            elide: Text.ElideRight
        }
        PlainText {
            x: 86
            y: 28
            width: 175
            height: 36
            text: card.record.description
            color: "#989898"
            font.pixelSize: 12
            horizontalAlignment: Text.AlignLeft
            verticalAlignment: Text.AlignVCenter
            wrapMode: Text.Wrap
            elide: Text.ElideRight
        }
    }
    PlainText {
        x: card.nameFrame.x
        y: card.nameFrame.y
        width: card.nameFrame.width + 1
        visible: card.nameFrame.width > 0
        text: card.record.shopName
        color: "#5f5f5f"
        font.pixelSize: 12
        elide: Text.ElideRight
    }
    Rectangle {
        x: card.lineFrame.x
        y: card.lineFrame.y
        width: card.lineFrame.width
        height: card.lineFrame.height
        color: "#d5d5d5"
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Square

// The personal page's first card: picture, name, the level's badge and its icons.
HPPersonalInfoCell {
    id: header

    required property string userName
    required property string userIconUrl
    required property string userLevel

    rowHeight: 60
    beginsSection: true

    Picture {
        id: icon

        objectName: "user icon"
        x: 15
        y: 10
        width: 40
        height: 40
        address: header.userIconUrl
        placeholder: Pictures.glyph("btn_card_normal")
    }
    PlainText {
        id: name

        x: icon.x + icon.width + 10
        y: icon.y + 2
        width: Math.min(implicitWidth, 150)
        height: 17
        text: header.userName
        color: "black"
        font.pixelSize: 14
        maximumLineCount: 1
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignLeft
        verticalAlignment: Text.AlignVCenter
    }
    Rectangle {
        x: name.x + name.width + 10
        y: name.y + 1
        width: Math.min(bareLevel.advanceWidth + 20, header.width - 15 - x)
        height: name.height - 2
        radius: 2
        color: "#ff8000"

        TextMetrics { id: bareLevel; font: badge.font; text: header.userLevel }
        PlainText {
            id: badge

            anchors.fill: parent
            text: "Lv" + header.userLevel
            color: "white"
            font.pixelSize: 12
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
    }
    LevelStrip {
        x: name.x
        y: 29
        level: header.userLevel
    }
}

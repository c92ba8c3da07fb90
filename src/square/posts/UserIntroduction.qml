import QtQuick
import News.Kit
import News.Core
import News.Square

// The head of another user's page.
Item {
    id: view

    required property UserPageHeader header

    height: 150

    Rectangle {
        width: view.width
        height: 70
        gradient: Gradient {
            GradientStop { position: 0; color: "#3b4f73" }
            GradientStop { position: 1; color: "#6f8cb3" }
        }
    }
    Rectangle {
        x: 10
        y: 30
        width: 70
        height: 70
        radius: 8
        color: "white"
        border.color: Colors.outline

        Picture {
            objectName: "user icon"
            anchors { fill: parent; margins: 3 }
            address: view.header.userIconURL
            placeholder: Pictures.glyph("btn_card_normal")
        }
    }
    PlainText {
        id: name

        x: 90
        y: 20
        width: view.header.nameWidth
        height: 30
        text: view.header.name
        color: "white"
        font { pixelSize: 18; bold: true }
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignLeft
        verticalAlignment: Text.AlignVCenter
    }
    Rectangle {
        x: name.x + name.width + 3
        y: 30
        width: 40
        height: 15
        radius: 2
        color: "#fa6801"

        PlainText {
            anchors.fill: parent
            text: "Lv" + view.header.userLevel
            color: "white"
            font { pixelSize: 12; bold: true }
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
    }
    LevelStrip { x: name.x; y: 47; level: view.header.userLevel }
    Tappable {
        x: view.width - 75
        y: 30
        width: 70
        height: 30
        radius: 14
        color: "white"
        pressedColor: Colors.disabled
        Accessible.name: words.text
        onTapped: view.header.sendMessageButtonClicked()

        PlainText {
            id: words

            anchors.centerIn: parent
            text: "发消息"
            color: "black"
            font { pixelSize: 16; bold: true }
        }
    }
    PlainText {
        x: 10
        y: 105
        width: view.width - 20
        height: 45
        text: view.header.userMood
        font.pixelSize: 13
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignLeft
        verticalAlignment: Text.AlignVCenter
    }
    Hairline { y: view.height - height; width: view.width; color: Colors.outline }
}

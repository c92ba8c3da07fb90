import QtQuick
import News.Kit
import News.Ads

Rectangle {
    id: view

    required property ZVAdvRedBonusAlert controller
    readonly property color gold: "#ffd66b"

    color: Colors.shade

    Item {
        id: picture

        objectName: "red envelope"
        anchors.centerIn: parent
        width: 320
        height: 440

        Rectangle {
            id: envelope

            x: 35
            y: 50
            width: 250
            height: 390
            radius: 12
            color: "#d8402f"

            // The flap: the lower end of a large disc.
            Item {
                y: envelope.radius
                width: parent.width
                height: 150
                clip: true

                Rectangle { x: -115; y: -350; width: 480; height: 480; radius: 240; color: "#b93222" }
                Rectangle { x: -115; y: -353; width: 480; height: 480; radius: 240; color: "#e8543f" }
            }
            Rectangle { width: parent.width; height: 2 * radius; radius: envelope.radius; color: "#e8543f" }
            PlainText {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 42
                text: "红包来啦"
                color: view.gold
                font { pixelSize: 32; bold: true; letterSpacing: 3 }
            }
            Rectangle {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 105
                width: 68
                height: 68
                radius: 34
                color: view.gold
                border { width: 3; color: "#f5b93c" }

                Icon { anchors.centerIn: parent; size: 34; glyph: "redeem"; color: view.controller.skinColor }
            }
            PlainText {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 204
                text: "看新闻，领红包"
                color: "white"
                font { pixelSize: 20; bold: true }
            }
            PlainText {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 242
                text: "商家的红包会送到聊天里\n金币天天有"
                color: "#ffe3d6"
                font.pixelSize: 13
                lineHeight: 1.35
                horizontalAlignment: Text.AlignHCenter
            }
        }
        Tappable {
            x: picture.x + picture.width - 35 - width / 2
            y: 25 - height / 2
            width: 40
            height: 40
            objectName: "close envelope"
            Accessible.name: "关闭红包"
            onTapped: view.controller.close()

            Icon { anchors.centerIn: parent; size: 30; glyph: "highlight_off"; color: "white" }
        }
        Tappable {
            x: picture.x + picture.width / 2 - width / 2
            y: picture.y + picture.height - 110 - height / 2
            width: 200
            height: 41
            radius: height / 2
            color: view.gold
            Accessible.name: commit.text
            onTapped: view.controller.commitAction()

            PlainText {
                id: commit

                anchors.centerIn: parent
                text: "立即领取"
                color: "#b93222"
                font { pixelSize: 17; bold: true }
            }
        }
    }
}

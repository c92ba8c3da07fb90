import QtQuick
import News.Kit
import News.Coins

// Darkens the tasks, and calls for a login.
Rectangle {
    id: view

    required property LoginInvitation invitation
    readonly property var shades: ["#f5a623", "#f7b733", "#f5a623", "#ee8f12"]

    signal tapped

    color: "#b3000000"
    visible: invitation.count > 0

    MouseArea { anchors.fill: parent }
    Tappable {
        objectName: "invitation"
        x: 10
        y: 110
        width: 300
        height: 40
        radius: 20
        color: view.shades[Math.max(0, view.invitation.count - 1)]
        Accessible.name: label.text
        onTapped: view.tapped()

        PlainText {
            id: label

            anchors.centerIn: parent
            text: "登录后玩游戏，金币归您！"
            color: "white"
            font { pixelSize: 16; bold: true }
        }
        Icon {
            x: -5
            y: -20
            width: 40
            height: 55
            size: 40
            glyph: "emoji_people"
            color: "white"
            visible: view.invitation.peopleCount > 0
            rotation: view.invitation.peopleCount % 2 === 0 ? 8 : -8
            transformOrigin: Item.Bottom
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Profile

Rectangle {
    id: view

    required property UserInfomationViewController controller

    color: Colors.lightGround

    Flickable {
        anchors { fill: parent; topMargin: bar.height }
        contentHeight: signature.height <= 220 ? height : view.height + signature.height - 250
        bottomMargin: Foot.room
        clip: true

        Rectangle {
            id: card

            x: 5
            y: 20
            width: 310
            height: rows.height + 2
            radius: 5
            border.color: "#e2e2e2"

            Column {
                id: rows

                x: 1
                y: 1
                width: card.width - 2

                ProfileRow {
                    id: head

                    title: "头像"
                    onTapped: view.controller.selectHeadImage()

                    RowPhoto {
                        x: 249
                        y: 5
                        width: 30
                        address: view.controller.photo
                        placeholder: "Default-Avatar"
                        ground: head.pressed ? head.pressedColor : head.color

                        PixelView { anchors.fill: parent; picture: view.controller.chosenPhoto }
                    }
                }
                ProfileRow {
                    title: "昵称"
                    onTapped: view.controller.changeNickName()

                    PlainText {
                        x: 99
                        anchors.verticalCenter: parent.verticalCenter
                        width: 180
                        text: view.controller.nickName
                        font.pixelSize: 15
                        elide: Text.ElideRight
                        horizontalAlignment: Text.AlignRight
                    }
                }
                ProfileRow {
                    title: "性别"
                    onTapped: view.controller.selectUserSex()

                    NamedPicture { x: 247; y: 12; width: 15; height: 15; name: view.controller.sexPicture }
                    PlainText {
                        x: 264
                        anchors.verticalCenter: parent.verticalCenter
                        text: view.controller.sexText
                        color: "black"
                        font.pixelSize: 15
                    }
                }
            }
        }
        Tappable {
            objectName: "signature box"
            x: card.x
            y: card.y + card.height + 28
            width: card.width
            height: signature.height < 30 ? 40 : signature.height + 20
            radius: card.radius
            color: "white"
            pressedColor: Colors.pressed
            Accessible.name: "个性签名"
            onTapped: view.controller.changeUserMark()

            Rectangle { anchors.fill: parent; radius: card.radius; color: "transparent"; border.color: card.border.color }
            PlainText { x: 18; y: 10; text: "个性签名："; color: "black"; font.pixelSize: 15 }
            TopLabel { id: signature; x: 93; y: 10; width: 200; text: view.controller.signature; font.pixelSize: 15 }
        }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

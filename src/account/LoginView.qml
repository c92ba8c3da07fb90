pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Account

AccountFrame {
    id: view

    required property LoginViewController controller

    nav: controller.nav

    AccountCard {
        y: 16

        AccountFieldRow { field: view.controller.userName; first: true }
        AccountFieldRow { field: view.controller.passWord }
    }
    AccountTick {
        x: 14
        y: 118
        text: "记住密码"
        ticked: view.controller.isRememberPassWord
        onClicked: view.controller.toggleRememberPassWord()
    }
    AccountLink {
        anchors { right: parent.right; rightMargin: 14 }
        y: 118
        text: "忘记密码？"
        color: "#5c6570"
        onClicked: view.controller.forgetPassword()
    }
    AccountButton {
        id: loginButton

        y: 156
        objectName: "login button"
        text: "登录"
        onClicked: view.controller.login()
    }
    Item {
        x: 21
        y: loginButton.y + loginButton.height + 30
        width: parent.width - 42
        height: 150

        Text {
            width: parent.width
            height: 20
            text: "您也可以使用社交账号登录:"
            color: "#5c6570"
            font.pixelSize: 13
        }
        Repeater {
            model: ["Xinglang_WeiBo", "QQWeiBo", "ZVTencentWeiBo"]

            delegate: AbstractButton {
                id: service

                required property int index
                required property string modelData

                x: 60 * index
                y: 50
                width: 50
                height: 50
                objectName: modelData
                focusPolicy: Qt.NoFocus
                opacity: pressed ? 0.6 : 1
                contentItem: ServiceBadge { picture: service.modelData }
                onClicked: view.controller.longinAction(index + 1)
            }
        }
        Text {
            id: consent

            y: 130
            height: 20
            text: "登陆账号的行为表明您同意我们的 "
            color: "#8a9099"
            font.pixelSize: 13
            verticalAlignment: Text.AlignVCenter
        }
        AccountLink {
            anchors.left: consent.right
            y: 130
            height: 20
            text: "使用协议"
            color: "blue"
            onClicked: view.controller.zvxyAction()
        }
    }
}

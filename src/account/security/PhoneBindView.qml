import QtQuick
import News.Account

AccountForm {
    id: view

    required property PhoneAccountBindViewController controller

    screen: controller
    mainButton: send

    AccountCard {
        AccountFieldRow {
            field: view.controller.phoneNo
            returnButton: messageCode.button
        }
        MessageCodeRow {
            id: messageCode

            field: view.controller.autoCode
            codeButton: view.controller.authCodeButton
            onCodeWanted: view.controller.authCodeBtnClicked()
        }
    }
    AccountHint { text: "绑定后，可以用这个手机号登录和找回密码。" }
    AccountButton {
        id: send

        objectName: "bind button"
        text: "绑定"
        onClicked: view.controller.bindBtnClicked()
    }
}

import QtQuick
import News.Core
import News.Account

FormPage {
    id: view

    required property PhoneAccountBindViewController controller

    screen: controller
    mainButton: send

    FormCard {
        FormFieldRow {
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
    FormHint { text: "绑定后，可以用这个手机号登录和找回密码。" }
    FormButton {
        id: send

        objectName: "bind button"
        text: "绑定"
        onClicked: view.controller.bindBtnClicked()
    }
}

import QtQuick
import News.Core
import News.Account

FormPage {
    id: view

    required property NewPhoneFindPWDViewController controller

    screen: controller
    mainButton: send

    PhoneCodeForm { screen: view.controller }
    FormHint { text: "重设成功后，将用新密码自动登录。" }
    FormButton {
        id: send

        objectName: "submit button"
        text: "提交"
        onClicked: view.controller.submitBtnClicked()
    }
}

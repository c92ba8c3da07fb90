import QtQuick
import News.Account

AccountForm {
    id: view

    required property NewPhoneFindPWDViewController controller

    screen: controller
    mainButton: send

    PhoneCodeForm { screen: view.controller }
    AccountHint { text: "重设成功后，将用新密码自动登录。" }
    AccountButton {
        id: send

        objectName: "submit button"
        text: "提交"
        onClicked: view.controller.submitBtnClicked()
    }
}

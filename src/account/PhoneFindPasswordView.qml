import QtQuick
import News.Account

AccountFrame {
    id: view

    required property NewPhoneFindPWDViewController controller

    nav: controller.nav

    PhoneCodeForm {
        id: form

        y: 16
        screen: view.controller
    }
    AccountButton {
        y: form.y + form.height + 24
        objectName: "submit button"
        text: "提交"
        onClicked: view.controller.submitBtnClicked()
    }
}

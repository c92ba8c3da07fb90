import QtQuick
import News.Account

AccountFrame {
    id: view

    required property NewRegisterViewController controller

    nav: controller.nav

    PhoneCodeForm {
        id: form

        y: 16
        screen: view.controller
    }
    AgreementRow {
        x: 14
        y: form.y + form.height + 10
        agreement: view.controller.agreement
    }
    AccountButton {
        id: registerButton

        y: form.y + form.height + 48
        objectName: "register button"
        text: "注册"
        enabled: view.controller.agreement.registerEnabled
        onClicked: view.controller.registerBtnClicked()
    }
    AccountLink {
        anchors { right: parent.right; rightMargin: 14 }
        y: registerButton.y + registerButton.height + 14
        text: "使用邮箱注册"
        onClicked: view.controller.toEmailRegisterView()
    }
}

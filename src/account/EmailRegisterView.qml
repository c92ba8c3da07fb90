import QtQuick
import News.Account

AccountFrame {
    id: view

    required property EmailRegisterViewController controller

    nav: controller.nav

    AccountCard {
        y: 16

        AccountFieldRow { field: view.controller.emailAddress; first: true }
        AccountFieldRow { field: view.controller.passWord }
    }
    AgreementRow {
        x: 14
        y: 118
        agreement: view.controller.agreement
    }
    AccountButton {
        y: 156
        objectName: "register button"
        text: "注册"
        enabled: view.controller.agreement.registerEnabled
        onClicked: view.controller.registerBtnClicked()
    }
}

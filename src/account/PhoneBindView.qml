import QtQuick
import News.Account

AccountFrame {
    id: view

    required property PhoneAccountBindViewController controller

    nav: controller.nav

    AccountCard {
        y: 16

        AccountFieldRow { field: view.controller.phoneNo; first: true }
        AccountFieldRow {
            field: view.controller.autoCode

            CodeButtonView {
                button: view.controller.authCodeButton
                onClicked: view.controller.authCodeBtnClicked()
            }
        }
    }
    AccountButton {
        y: 132
        objectName: "bind button"
        text: "绑定"
        onClicked: view.controller.bindBtnClicked()
    }
}

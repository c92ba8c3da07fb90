import QtQuick
import News.Account

AccountFrame {
    id: view

    required property ForgetPasswordViewController controller

    nav: controller.nav

    Text {
        x: 14
        y: 22
        text: "请选择找回密码的方式"
        color: "#5c6570"
        font.pixelSize: 14
    }
    AccountButton {
        y: 58
        text: "通过手机找回"
        onClicked: view.controller.toPhoneFindPasswordView()
    }
    AccountButton {
        y: 116
        text: "通过邮箱找回"
        onClicked: view.controller.toEmailFindPasswordView()
    }
}

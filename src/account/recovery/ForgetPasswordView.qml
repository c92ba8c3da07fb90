import QtQuick
import News.Kit
import News.Core
import News.Account

AccountForm {
    id: view

    required property ForgetPasswordViewController controller

    screen: controller

    Icon {
        width: parent.width
        height: 84
        size: 60
        glyph: "lock_reset"
        color: Theme.color
    }
    AccountHint {
        bottomPadding: 10
        text: "用注册或绑定时的手机号、邮箱\n都可以重设登录密码"
        horizontalAlignment: Text.AlignHCenter
    }
    AccountButton {
        text: "通过手机找回"
        onClicked: view.controller.toPhoneFindPasswordView()
    }
    AccountButton {
        text: "通过邮箱找回"
        onClicked: view.controller.toEmailFindPasswordView()
    }
}

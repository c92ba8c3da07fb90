import QtQuick
import News.Kit
import News.Core
import News.Account

FormPage {
    id: view

    required property ForgetPasswordViewController controller

    screen: controller

    Icon {
        width: parent.width
        height: 84
        size: 60
        glyph: "lock_reset"
        color: view.controller.nav.accent
    }
    FormHint {
        bottomPadding: 10
        text: "用注册或绑定时的手机号、邮箱\n都可以重设登录密码"
        horizontalAlignment: Text.AlignHCenter
    }
    FormButton {
        text: "通过手机找回"
        onClicked: view.controller.toPhoneFindPasswordView()
    }
    FormButton {
        text: "通过邮箱找回"
        onClicked: view.controller.toEmailFindPasswordView()
    }
}

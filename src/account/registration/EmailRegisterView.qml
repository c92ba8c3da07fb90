import QtQuick
import News.Account

AccountForm {
    id: view

    required property EmailRegisterViewController controller

    screen: controller
    mainButton: send

    AccountCard {
        AccountFieldRow { field: view.controller.emailAddress }
        AccountFieldRow { field: view.controller.passWord }
    }
    AgreementRow { agreement: view.controller.agreement }
    AccountButton {
        id: send

        objectName: "register button"
        text: "注册"
        enabled: view.controller.agreement.registerEnabled
        onClicked: view.controller.registerBtnClicked()
    }
    AccountHint { text: "我们会向这个邮箱发送一封验证邮件，打开其中的链接后即可登录。" }
}

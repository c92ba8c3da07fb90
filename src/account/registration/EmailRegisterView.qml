import QtQuick
import News.Core
import News.Account

FormPage {
    id: view

    required property EmailRegisterViewController controller

    screen: controller
    mainButton: send

    FormCard {
        FormFieldRow { field: view.controller.emailAddress }
        FormFieldRow { field: view.controller.passWord }
    }
    AgreementRow { agreement: view.controller.agreement }
    FormButton {
        id: send

        objectName: "register button"
        text: "注册"
        enabled: view.controller.agreement.registerEnabled
        onClicked: view.controller.registerBtnClicked()
    }
    FormHint { text: "我们会向这个邮箱发送一封验证邮件，打开其中的链接后即可登录。" }
}

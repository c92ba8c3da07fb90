import QtQuick
import News.Core
import News.Account

FormPage {
    id: view

    required property NewRegisterViewController controller

    screen: controller
    mainButton: send

    PhoneCodeForm { screen: view.controller }
    AgreementRow { agreement: view.controller.agreement }
    FormButton {
        id: send

        objectName: "register button"
        text: "注册"
        enabled: view.controller.agreement.registerEnabled
        onClicked: view.controller.registerBtnClicked()
    }
    FormLink {
        anchors.horizontalCenter: parent.horizontalCenter
        text: "使用邮箱注册"
        onClicked: view.controller.toEmailRegisterView()
    }
}

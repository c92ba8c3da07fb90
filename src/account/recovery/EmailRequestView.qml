import QtQuick
import News.Core
import News.Account

FormPage {
    id: view

    required property EmailRequestScreen controller

    screen: controller
    mainButton: send

    FormCard {
        FormFieldRow { field: view.controller.emailAddress }
    }
    FormHint { text: view.controller.explanation }
    FormButton {
        id: send

        objectName: "send button"
        text: "发送"
        enabled: view.controller.sendEnabled
        onClicked: view.controller.sendBtnClicked()
    }
}

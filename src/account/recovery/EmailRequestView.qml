import QtQuick
import News.Account

AccountForm {
    id: view

    required property EmailRequestScreen controller

    screen: controller
    mainButton: send

    AccountCard {
        AccountFieldRow { field: view.controller.emailAddress }
    }
    AccountHint { text: view.controller.explanation }
    AccountButton {
        id: send

        objectName: "send button"
        text: "发送"
        enabled: view.controller.sendEnabled
        onClicked: view.controller.sendBtnClicked()
    }
}

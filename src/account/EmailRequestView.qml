import QtQuick
import News.Account

AccountFrame {
    id: view

    required property EmailRequestScreen controller

    nav: controller.nav

    AccountCard {
        y: 16

        AccountFieldRow { field: view.controller.emailAddress; first: true }
    }
    Text {
        id: explanation

        x: 14
        y: 74
        width: parent.width - 28
        text: view.controller.explanation
        color: "#8a9099"
        font.pixelSize: 13
        wrapMode: Text.Wrap
    }
    AccountButton {
        y: explanation.y + explanation.height + 18
        objectName: "send button"
        text: "发送"
        enabled: view.controller.sendEnabled
        onClicked: view.controller.sendBtnClicked()
    }
}

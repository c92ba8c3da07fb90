import QtQuick
import News.Account

AccountFrame {
    id: view

    required property ZVMAPPProtocolViewController controller

    nav: controller.nav

    Flickable {
        anchors.fill: parent
        contentHeight: agreement.height + 32
        clip: true

        Text {
            id: agreement

            x: 16
            y: 16
            width: parent.width - 32
            text: view.controller.text
            textFormat: Text.PlainText
            color: "#33383e"
            font.pixelSize: 14
            lineHeight: 1.35
            wrapMode: Text.Wrap
        }
    }
}

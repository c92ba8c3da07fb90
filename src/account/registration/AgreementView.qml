import QtQuick
import QtQuick.Controls.Basic
import News.Account

AccountFrame {
    id: view

    required property ZVMAPPProtocolViewController controller

    screen: controller
    color: "white"

    Flickable {
        anchors.fill: parent
        contentHeight: agreement.height
        clip: true
        ScrollIndicator.vertical: ScrollIndicator {}

        Text {
            id: agreement

            width: parent.width
            padding: 18
            objectName: "agreement text"
            text: view.controller.text
            textFormat: Text.PlainText
            color: "#333333"
            font.pixelSize: 14
            lineHeight: 1.35
            wrapMode: Text.Wrap
        }
    }
}

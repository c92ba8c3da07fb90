import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.Account

FormFrame {
    id: view

    required property ZVMAPPProtocolViewController controller

    screen: controller
    color: "white"

    Flickable {
        anchors.fill: parent
        contentHeight: agreement.height
        clip: true
        ScrollIndicator.vertical: ScrollIndicator {}

        PlainText {
            id: agreement

            width: parent.width
            padding: 18
            objectName: "agreement text"
            text: view.controller.text
            whole: true
            font.pixelSize: 14
            lineHeight: 1.35
            wrapMode: Text.Wrap
        }
    }
}

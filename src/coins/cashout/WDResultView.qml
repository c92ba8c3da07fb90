import QtQuick
import News.Kit
import News.Core
import News.Coins

FormFrame {
    id: view

    required property WDResultViewController controller

    screen: controller

    Column {
        y: 60
        width: parent.width
        spacing: 16

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 84
            glyph: view.controller.glyph
            color: view.controller.success ? "#39b359" : Colors.warning
        }
        PlainText {
            anchors.horizontalCenter: parent.horizontalCenter
            text: view.controller.headline
            color: Colors.text
            font { pixelSize: 18; bold: true }
        }
        PlainText {
            x: 30
            width: parent.width - 2 * x
            text: view.controller.information
            color: view.controller.success ? Colors.quietText : Colors.text
            font.pixelSize: 15
            wrapMode: Text.Wrap
            maximumLineCount: 8
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Pay

FormFrame {
    id: view

    required property CustomerServiceNotice controller

    screen: controller
    mainButton: back
    color: "white"

    Rectangle {
        id: box

        x: (parent.width - width) / 2
        y: view.controller.boxTop - 64 // the bar's height
        width: 280
        height: 130
        color: "#f4f4f4"

        PlainText {
            x: 10
            width: parent.width - 2 * x
            height: parent.height
            text: view.controller.text
            font.pixelSize: 16
            wrapMode: Text.Wrap
            verticalAlignment: Text.AlignVCenter
        }
    }
    FormButton {
        id: back

        anchors { top: box.bottom; topMargin: 120 }
        x: 20
        height: 38
        palette.highlight: "#b10e12"
        text: "返回"
        onClicked: view.controller.backClick()
    }
}

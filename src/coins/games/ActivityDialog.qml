import QtQuick
import News.Kit
import News.Core
import News.Coins

Item {
    id: view

    required property ActivityView controller

    Rectangle {
        id: dialog

        x: 5
        y: 50
        width: 310
        height: 390
        radius: 8
        color: "white"
        border.color: Colors.outline

        PlainText {
            x: 20
            y: 10
            width: 260
            height: 30
            text: view.controller.title
            color: "black"
            elide: Text.ElideRight
            maximumLineCount: 1
            font { pixelSize: 15; bold: true }
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        Picture {
            x: 20
            y: 40
            width: 270
            height: 280
            address: view.controller.pictureAddress
        }
        Tappable {
            objectName: "立即参加"
            x: 20
            y: 334
            width: 270
            height: 40
            radius: 4
            color: Theme.color
            onTapped: view.controller.ActivityButtonClickedGo()

            PlainText {
                anchors.centerIn: parent
                text: "立即参加"
                color: "white"
                font.pixelSize: 18
            }
        }
        Tappable {
            objectName: "close activity"
            x: 276
            y: 2
            width: 32
            height: 36
            onTapped: view.controller.ActivityButtonClick()

            Icon {
                anchors.centerIn: parent
                glyph: "close"
                size: 20
                color: Colors.quietText
            }
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property MoreNoticeViewController controller

    color: "#f4f5f7"

    CustomNavBar { nav: view.controller.nav }
    Column {
        anchors.centerIn: parent
        spacing: 14

        Rectangle {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 88
            height: 88
            radius: 44
            color: "white"

            Icon {
                anchors.centerIn: parent
                size: 52
                glyph: "person"
                color: "#c3c8ce"
            }
            NewsPoint {
                anchors { right: parent.right; top: parent.top; margins: 8 }
                name: "reader"
                visible: view.controller.pointed
            }
        }
        Text {
            anchors.horizontalCenter: parent.horizontalCenter
            width: view.width - 40
            text: view.controller.reader
            textFormat: Text.PlainText
            color: "#333333"
            font { pixelSize: 18; bold: true }
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
        Text {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "个人主页暂未开放"
            color: "#8a9099"
            font.pixelSize: 14
        }
        Rectangle {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 160
            height: 40
            radius: 20
            color: touch.pressed ? Qt.darker(Theme.color, 1.15) : Theme.color

            Text {
                anchors.centerIn: parent
                text: "我的账号"
                color: "white"
                font.pixelSize: 16
            }
            MouseArea {
                id: touch

                anchors.fill: parent
                onClicked: view.controller.openAccount()
            }
        }
    }
}

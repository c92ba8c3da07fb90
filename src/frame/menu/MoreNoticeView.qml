import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property MoreNoticeViewController controller

    color: Colors.ground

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
                color: Colors.faintSign
            }
            NewsPoint {
                anchors { right: parent.right; top: parent.top; margins: 8 }
                name: "reader"
                visible: view.controller.pointed
            }
        }
        PlainText {
            anchors.horizontalCenter: parent.horizontalCenter
            width: view.width - 40
            text: view.controller.reader
            font { pixelSize: 18; bold: true }
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
        PlainText {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "个人主页暂未开放"
            color: Colors.quietText
            font.pixelSize: 14
        }
        Tappable {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 160
            height: 40
            radius: 20
            color: Theme.color
            pressedColor: Qt.darker(Theme.color, 1.15)
            Accessible.name: "我的账号"
            onTapped: view.controller.openAccount()

            PlainText {
                anchors.centerIn: parent
                text: "我的账号"
                color: "white"
                font.pixelSize: 16
            }
        }
    }
}

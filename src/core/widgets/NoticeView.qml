import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property NoticeViewController controller

    color: Colors.ground

    CustomNavBar { nav: view.controller.nav }

    Column {
        anchors.centerIn: parent
        spacing: 12

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 64
            glyph: "construction"
            color: Colors.faintSign
        }
        PlainText {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "该功能暂未开放"
            color: Colors.quietText
            font.pixelSize: 16
        }
    }
}

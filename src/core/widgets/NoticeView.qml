import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property NoticeViewController controller

    color: "#f4f5f7"

    CustomNavBar { nav: view.controller.nav }

    Column {
        anchors.centerIn: parent
        spacing: 12

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 64
            glyph: "construction"
            color: "#b0b7c0"
        }
        Text {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "该功能暂未开放"
            color: "#8a9099"
            font.pixelSize: 16
        }
    }
}

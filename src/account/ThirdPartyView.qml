import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Account

AccountFrame {
    id: view

    required property ThirdPartyViewController controller

    nav: controller.nav

    ViewHost {
        anchors.fill: parent
        objectName: "login page"
        controller: view.controller.page
    }
    Rectangle {
        anchors { centerIn: parent; verticalCenterOffset: -32 }
        width: 110
        height: 92
        radius: 10
        color: "#cc000000"
        visible: view.controller.page.loading

        BusyIndicator {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 14 }
            width: 37
            height: 37
            running: parent.visible
            palette.dark: "white"
        }
        Text {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 14 }
            text: "加载中..."
            color: "white"
            font.pixelSize: 14
        }
    }
}

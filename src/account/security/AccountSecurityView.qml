pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Account

FormFrame {
    id: view

    required property AccountSecurityViewController controller

    screen: controller

    Column {
        id: table

        x: 20
        width: parent.width - 2 * x
        height: 433

        Repeater {
            model: view.controller.rows

            delegate: AccountSecurityRow {
                width: table.width
                onTapped: view.controller.didSelectRow(record)
                onServiceTapped: view.controller.clientAction(record.service)
            }
        }
    }
    FormButton {
        anchors { left: table.left; top: table.bottom; topMargin: 11 }
        objectName: "logout button"
        text: "退出登录"
        onClicked: view.controller.logoutBtnClicked()
    }
}

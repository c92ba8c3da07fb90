pragma ComponentBehavior: Bound

import QtQuick
import News.Account

AccountFrame {
    id: view

    required property AccountSecurityViewController controller

    nav: controller.nav

    Column {
        width: parent.width
        height: 433

        Repeater {
            model: view.controller.rows

            delegate: AccountSecurityRow {
                required property int index

                onTapped: view.controller.didSelectRow(index)
                onServiceTapped: view.controller.clientAction(record.service)
            }
        }
    }
    AccountButton {
        y: 444
        height: 40
        objectName: "logout button"
        text: "退出登录"
        onClicked: view.controller.logoutBtnClicked()
    }
}

import QtQuick
import News.Account

AccountFrame {
    id: view

    required property ChangeLoginPWDViewController controller

    nav: controller.nav

    AccountCard {
        y: 16

        AccountFieldRow { field: view.controller.currentPWD; first: true }
        AccountFieldRow { field: view.controller.setUp }
        AccountFieldRow { field: view.controller.confirmNewPWD }
    }
    AccountButton {
        y: 178
        objectName: "confirm button"
        text: "确认修改"
        onClicked: view.controller.confirmBtnClicked()
    }
}

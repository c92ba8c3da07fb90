import QtQuick
import News.Account

AccountForm {
    id: view

    required property ChangeLoginPWDViewController controller

    screen: controller
    mainButton: send

    AccountCard {
        AccountFieldRow { field: view.controller.currentPWD }
        AccountFieldRow { field: view.controller.setUp }
        AccountFieldRow { field: view.controller.confirmNewPWD }
    }
    AccountHint { text: "新密码为6-16位字母或数字，区分大小写。" }
    AccountButton {
        id: send

        objectName: "confirm button"
        text: "确认修改"
        onClicked: view.controller.confirmBtnClicked()
    }
}

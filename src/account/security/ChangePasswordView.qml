import QtQuick
import News.Core
import News.Account

FormPage {
    id: view

    required property ChangeLoginPWDViewController controller

    screen: controller
    mainButton: send

    FormCard {
        FormFieldRow { field: view.controller.currentPWD }
        FormFieldRow { field: view.controller.setUp }
        FormFieldRow { field: view.controller.confirmNewPWD }
    }
    FormHint { text: "新密码为6-16位字母或数字，区分大小写。" }
    FormButton {
        id: send

        objectName: "confirm button"
        text: "确认修改"
        onClicked: view.controller.confirmBtnClicked()
    }
}

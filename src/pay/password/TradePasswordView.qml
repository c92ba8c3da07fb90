pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Pay

FormPage {
    id: view

    required property TradePasswordForm controller

    screen: controller
    mainButton: send

    FormCard {
        Repeater {
            model: view.controller.fields

            delegate: FormFieldRow {
                required property FormField modelData

                field: modelData
            }
        }
    }
    FormHint { text: "交易密码为6-16位字母或数字，区分大小写。" }
    FormButton {
        id: send

        objectName: "confirm button"
        palette.highlight: view.controller.buttonColor
        text: "确定"
        onClicked: view.controller.confirmBtnClicked()
    }
}

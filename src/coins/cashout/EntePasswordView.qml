import News.Core
import News.Coins

FormPage {
    id: view

    required property EntePasswordViewController controller

    screen: controller
    mainButton: next

    FormCard {
        FormFieldRow { field: view.controller.passWord }
    }
    CashOutButton {
        id: next

        objectName: "next button"
        screen: view.controller
        text: "确定"
        enabled: !view.controller.covered
        onClicked: view.controller.GoToWithDraws()
    }
}

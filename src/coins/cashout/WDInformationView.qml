import QtQuick
import News.Core
import News.Coins

FormPage {
    id: view

    required property WDInformationController controller

    screen: controller
    mainButton: next

    FormCard {
        CashOutViewCell { row.information: "金币余额:"; row.content: view.controller.coin }
        CashOutViewCell { row.information: "折合人民币:"; row.content: view.controller.totalRMB + " 元" }
    }
    FormCard {
        FormFieldRow { field: view.controller.wdCoin; suffix: ",000" }
        FormFieldRow {
            id: drawer

            field: view.controller.wdUser
        }
        FormFieldRow {
            id: phone

            field: view.controller.wdPhone
        }
    }
    CashOutButton {
        id: next

        objectName: "next button"
        screen: view.controller
        text: "下一步"
        onClicked: view.controller.goToWithDrawals()
    }
    Connections {
        target: view.controller

        function onFieldWanted(name: string) {
            (name === "drawer" ? drawer : phone).edit();
        }
    }
}

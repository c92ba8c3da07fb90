pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Coins

FormPage {
    id: view

    required property CashOutViewController controller

    screen: controller
    mainButton: next

    FormHint { text: "提现信息" }
    FormCard {
        Repeater {
            model: view.controller.withdrawal

            delegate: CashOutViewCell {
                required property cashOutRow modelData

                row: modelData
            }
        }
    }
    FormHint { text: "账户管理" }
    FormCard {
        Repeater {
            model: view.controller.account

            delegate: CashOutViewCell {
                required property cashOutRow modelData

                row: modelData
            }
        }
    }
    CashOutButton {
        id: next

        objectName: "next button"
        screen: view.controller
        text: "下一步"
        onClicked: view.controller.nextToWithDrawals()
    }
}

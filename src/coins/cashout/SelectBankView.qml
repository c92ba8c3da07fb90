pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Coins

FormFrame {
    id: view

    required property SelectBankViewController controller

    screen: controller
    mainButton: next

    Flickable {
        anchors.fill: parent
        contentHeight: column.height + 40
        clip: true

        Column {
            id: column

            x: 20
            y: 18
            width: parent.width - 2 * x
            spacing: 20

            FormCard {
                Repeater {
                    model: view.controller.accounts

                    delegate: BankCell {
                        id: cell

                        required property withdrawAccount record

                        account: record
                        picked: view.controller.picked === record.id
                        editing: view.controller.editing
                        onPickWanted: view.controller.pick(record.id)
                        onRemovalWanted: view.controller.remove(record.id)

                        Hairline { x: 14; anchors.bottom: cell.bottom }
                    }
                }
                AddAccountCell {
                    editing: view.controller.editing
                    canEdit: view.controller.picked !== ""
                    onAdditionWanted: view.controller.ClickToAddBankNumber()
                    onEditWanted: view.controller.ClickTodelectBankNumber()
                }
            }
            CashOutButton {
                id: next

                objectName: "next button"
                screen: view.controller
                text: "下一步"
                onClicked: view.controller.goToWithDrawals()
            }
        }
    }
}

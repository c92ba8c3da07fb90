import QtQuick
import News.Kit
import News.Core
import News.Pay

FormFrame {
    id: view

    required property GoldDeskViewController controller

    screen: controller
    mainButton: pay

    Column {
        id: form

        x: 20
        y: fields.activeFocus ? -50 : 0
        spacing: 14

        Behavior on y { NumberAnimation { duration: 500; easing.type: Easing.InOutQuad } }

        PlainText {
            width: 280
            height: 52
            text: "请核对收款方和金额"
            color: Colors.quietText
            font.pixelSize: 13
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        PaymentBill { payee: view.controller.payee; amount: view.controller.amountMoney }
        FocusScope {
            id: fields

            width: 280
            height: card.height

            FormCard {
                id: card

                FormFieldRow { field: view.controller.textfieldRemarks }
                FormFieldRow { field: view.controller.textFieldPassWord }
            }
        }
        FormButton {
            id: pay

            objectName: "pay button"
            text: "付款"
            onClicked: view.controller.goToPayment()
        }
        FormLink {
            anchors.right: parent.right
            text: "忘记密码"
            onClicked: view.controller.getBackPayPassword()
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Pay

FormFrame {
    id: view

    required property DeterminingPaymentController controller

    screen: controller
    mainButton: pay

    Column {
        x: 20
        y: view.controller.remarks.editing ? -50 : 0
        spacing: 14

        Behavior on y { NumberAnimation { duration: 300; easing.type: Easing.InOutQuad } }

        PlainText {
            width: 280
            height: 52
            text: "确认后立即付款"
            color: Colors.quietText
            font.pixelSize: 13
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        PaymentBill { payee: view.controller.payee; amount: view.controller.amountMoney }
        Rectangle {
            width: 280
            height: caption.height + view.controller.remarks.height + 18
            radius: 8
            color: "white"

            PlainText {
                id: caption

                x: 14
                y: 10
                text: "付款备注"
                color: Colors.quietText
                font.pixelSize: 13
            }
            ViewHost {
                x: 9
                y: caption.y + caption.height
                width: 262
                height: view.controller.remarks.height
                controller: view.controller.remarks
            }
        }
        FormButton {
            id: pay

            objectName: "confirm button"
            text: "确认付款"
            onClicked: view.controller.goToPayment()
        }
    }
}

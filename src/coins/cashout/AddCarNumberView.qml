pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Coins

FormPage {
    id: view

    required property AddCarNumberController controller

    screen: controller
    mainButton: send

    FormCard {
        FormFieldRow { field: view.controller.userName }
        FormFieldRow { field: view.controller.bankName }
        FormFieldRow { field: view.controller.bankNumber }
    }
    Row {
        spacing: 10

        Repeater {
            model: ["个人账户", "对公账户"]

            delegate: FormControl {
                id: kind

                required property string modelData
                required property int index
                readonly property bool isChosen: (index === 1) === view.controller.forCompany
                readonly property color ink: isChosen ? view.controller.buttonColor : Colors.quietText

                width: 135
                height: 38
                text: modelData
                opacity: pressed ? 0.6 : 1
                Accessible.role: Accessible.RadioButton
                Accessible.checked: isChosen
                onClicked: index === 1 ? view.controller.onClickPublic() : view.controller.onClickPrompt()

                background: Rectangle {
                    radius: 6
                    color: "white"
                    border { width: 1; color: kind.isChosen ? kind.ink : Colors.outline }
                }
                contentItem: PlainText {
                    text: kind.text
                    color: kind.ink
                    font.pixelSize: 14
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter
                }
            }
        }
    }
    CashOutButton {
        id: send

        objectName: "next button"
        screen: view.controller
        text: "确定"
        onClicked: view.controller.sumbitCardInformation()
    }
}

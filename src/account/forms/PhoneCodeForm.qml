import QtQuick
import News.Kit
import News.Core
import News.Account

// The four fields that prove a phone number and take a password.
FormCard {
    id: form

    required property PhoneCodeScreen screen

    FormFieldRow { field: form.screen.phone }
    FormFieldRow {
        field: form.screen.graphCode
        returnButton: messageCode.button

        FormControl {
            id: refresh

            height: 32
            objectName: "refresh picture"
            Accessible.name: "换一张"
            onClicked: form.screen.refreshGraphCodeBtnClicked()

            contentItem: Row {
                spacing: 4
                opacity: refresh.pressed ? 0.5 : 1

                Image {
                    width: 84
                    height: 32
                    objectName: "picture"
                    source: form.screen.graphCodeImage
                    visible: form.screen.graphCodeImage !== ""
                    fillMode: Image.PreserveAspectFit
                    cache: false
                }
                Icon {
                    height: 32
                    size: 22
                    glyph: "refresh"
                    color: Colors.quietText
                }
            }
        }
    }
    MessageCodeRow {
        id: messageCode

        field: form.screen.autoCode
        codeButton: form.screen.authCodeButton
        onCodeWanted: form.screen.authCodeBtnClicked()
    }
    FormFieldRow { field: form.screen.passWord }
}

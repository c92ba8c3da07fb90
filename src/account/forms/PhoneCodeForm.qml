import QtQuick
import News.Kit
import News.Account

// The four fields that prove a phone number and take a password.
AccountCard {
    id: form

    required property PhoneCodeScreen screen

    AccountFieldRow { field: form.screen.phone }
    AccountFieldRow {
        field: form.screen.graphCode
        returnButton: messageCode.button

        AccountControl {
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
    AccountFieldRow { field: form.screen.passWord }
}

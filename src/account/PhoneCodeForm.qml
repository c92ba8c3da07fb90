import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Account

// The four fields that prove a phone number and take a password.
AccountCard {
    id: form

    required property PhoneCodeScreen screen

    AccountFieldRow { field: form.screen.phone; first: true }
    AccountFieldRow {
        field: form.screen.graphCode

        Image {
            anchors.verticalCenter: parent.verticalCenter
            width: 84
            height: 32
            objectName: "picture"
            source: form.screen.graphCodeImage
            visible: form.screen.graphCodeImage !== ""
            fillMode: Image.PreserveAspectFit
            cache: false
        }
        AbstractButton {
            id: refresh

            anchors.verticalCenter: parent.verticalCenter
            width: 32
            height: 32
            objectName: "refresh picture"
            focusPolicy: Qt.NoFocus
            Accessible.name: "换一张"
            onClicked: form.screen.refreshGraphCodeBtnClicked()

            contentItem: Icon {
                glyph: "refresh"
                size: 22
                color: refresh.pressed ? "#444b54" : "#8a9099"
            }
        }
    }
    AccountFieldRow {
        field: form.screen.autoCode

        CodeButtonView {
            button: form.screen.authCodeButton
            onClicked: form.screen.authCodeBtnClicked()
        }
    }
    AccountFieldRow { field: form.screen.passWord }
}

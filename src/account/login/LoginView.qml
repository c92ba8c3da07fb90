pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Account

FormPage {
    id: view

    required property LoginViewController controller

    screen: controller
    mainButton: send

    FormCard {
        FormFieldRow { field: view.controller.userName }
        FormFieldRow { field: view.controller.passWord }
    }
    Item {
        width: parent.width
        height: 24

        FormTick {
            text: "记住密码"
            ticked: view.controller.isRememberPassWord
            onClicked: view.controller.setIsRememberPassWord()
        }
        FormLink {
            anchors.right: parent.right
            text: "忘记密码？"
            onClicked: view.controller.forgetPassword()
        }
    }
    FormButton {
        id: send

        objectName: "login button"
        text: "登录"
        onClicked: view.controller.login()
    }
    Column {
        x: 1
        topPadding: 16
        spacing: 30

        FormHint {
            height: 20
            leftPadding: 0
            text: "您也可以使用社交账号登录:"
        }
        Row {
            spacing: 10

            Repeater {
                model: view.controller.otherServices

                delegate: FormControl {
                    id: service

                    required property otherService record

                    width: 50
                    height: 50
                    opacity: pressed ? 0.6 : 1
                    contentItem: ServiceBadge { picture: service.record.picture }
                    Accessible.name: record.loginTitle
                    onClicked: view.controller.longinAction(record.type)
                }
            }
        }
        Row {
            PlainText {
                height: 20
                text: "登陆账号的行为表明您同意我们的 "
                color: Colors.quietText
                font.pixelSize: 13
                verticalAlignment: Text.AlignVCenter
            }
            FormLink {
                height: 20
                text: "使用协议"
                onClicked: view.controller.zvxyAction()
            }
        }
    }
}

import QtQuick
import News.Kit
import News.Square

Item {
    id: view

    required property HDShareInputView controller

    objectName: "comment bar"

    CommentStrip {
        id: strip

        width: view.width
        field: view.controller.inputText
        padShown: view.controller.biaoQingPanel !== null
        sendShown: view.controller.sendButtonShown
        onSwitched: view.controller.clickBiaoQingButton()
        onSent: view.controller.pressSend()
    }
    ViewHost {
        y: strip.height
        width: view.width
        height: view.height - y
        controller: view.controller.biaoQingPanel
    }
}

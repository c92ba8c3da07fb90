import QtQuick
import News.Kit
import News.Square

Item {
    id: view

    required property HDEmoticonsKeyboard controller

    objectName: "emoticon keyboard"
    Foot.bar: true
    Keys.onEscapePressed: controller.hide()

    CommentStrip {
        width: view.width
        field: view.controller.textView
        padShown: view.controller.padShown
        onSwitched: view.controller.switchKeyboard()
    }
}

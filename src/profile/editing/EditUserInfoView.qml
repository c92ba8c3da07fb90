import QtQuick
import News.Kit
import News.Core
import News.Profile

Rectangle {
    id: view

    required property EditUserInfoViewController controller

    color: "#f9f7f7"

    MouseArea {
        anchors.fill: parent
        onPressed: view.controller.endEditing()
    }
    Rectangle {
        x: 5
        y: 84
        width: 310
        height: view.controller.isChangeNickName ? 40 : 180
        color: "transparent"
        border.color: Colors.strongLine

        ViewHost {
            anchors { fill: parent; bottomMargin: counter.visible ? counter.height : 0 }
            controller: view.controller.field
        }
        Row {
            id: counter

            anchors { right: parent.right; rightMargin: 5; bottom: parent.bottom }
            height: 20
            spacing: 2
            visible: !view.controller.isChangeNickName

            PlainText { objectName: "room"; text: view.controller.room; color: Colors.quietText; font.pixelSize: 14 }
            PlainText { text: "字"; color: Colors.quietText; font.pixelSize: 14 }
        }
    }
    CustomNavBar { nav: view.controller.nav }
}

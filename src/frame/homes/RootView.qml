import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property RootViewController controller

    color: "white"

    ChildLayer {
        screens: view.controller.children
    }
    Item {
        anchors { fill: parent; topMargin: 64; bottomMargin: 49 }

        LoadingSign {
            anchors.fill: parent
            objectName: "columns on their way"
            text: "加载中..."
            shown: view.controller.waiting
            patience: 400
        }
        LoadFailure {
            anchors.fill: parent
            visible: text !== ""
            text: view.controller.trouble
            onTapped: view.controller.tryAgain()
        }
    }
}

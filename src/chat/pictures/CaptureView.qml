import QtQuick
import News.Core
import News.Chat

Rectangle {
    id: view

    required property CaptureViewController2 controller

    Foot.keptFree: true

    CustomNavBar { id: bar; nav: view.controller.nav }
    Item {
        id: stage

        y: bar.height
        width: view.width
        height: view.height - y

        Picture {
            readonly property size shown: view.controller.shownSize(stage.height)

            objectName: "chosen picture"
            anchors.centerIn: parent
            width: shown.width
            height: shown.height
            // Without a size it would be decoded whole.
            path: width > 0 && height > 0 ? view.controller.image : ""
            fillMode: Image.PreserveAspectFit
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Frame

// The screen below stays opaque, so that nothing of it shows through another part of it: only the image fades.
Rectangle {
    id: view

    required property LaunchImageTransition controller

    color: "white"

    ChildLayer {
        screens: view.controller.children
    }
    LaunchPicture {
        anchors.fill: parent
        objectName: "launch image"
        source: view.controller.startPicture
        opacity: view.controller.presenting ? 0 : 1
        visible: opacity > 0

        Behavior on opacity {
            NumberAnimation { duration: 500; easing.type: Easing.InCubic }
        }
    }
}

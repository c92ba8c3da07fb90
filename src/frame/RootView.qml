import QtQuick
import News.Kit
import News.Frame

Item {
    id: view

    required property RootViewController controller

    ChildLayer {
        anchors.fill: parent
        screens: view.controller.children
    }
}

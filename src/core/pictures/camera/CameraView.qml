import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property CameraScreen controller

    objectName: "camera"
    color: "black"

    Viewfinder {
        anchors { fill: parent; topMargin: 40; bottomMargin: 100 }
        screen: view.controller
    }
    Tappable {
        anchors.verticalCenter: shutter.verticalCenter
        width: 80
        height: 60
        Accessible.name: cancel.text
        onTapped: view.controller.cancel()

        PlainText {
            id: cancel

            anchors.centerIn: parent
            text: "取消"
            color: "white"
            font.pixelSize: 18
        }
    }
    Tappable {
        id: shutter

        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 17 }
        width: 66
        height: 66
        radius: 33
        color: enabled ? "white" : Colors.softText
        enabled: view.controller.ready
        Accessible.name: "快门"
        onTapped: view.controller.shoot()

        Rectangle {
            anchors { fill: parent; margins: 5 }
            radius: width / 2
            color: "transparent"
            border { width: 2; color: "black" }
        }
    }
}

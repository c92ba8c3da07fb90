import QtQuick
import News.Kit
import News.Core
import News.Frame

Rectangle {
    id: view

    required property LaunchImageTransition controller

    gradient: Gradient {
        GradientStop { position: 0; color: Theme.color }
        GradientStop { position: 1; color: Qt.darker(Theme.color, 1.5) }
    }

    Column {
        anchors.centerIn: parent
        spacing: 14
        visible: !picture.visible

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 84
            glyph: "article"
            color: "white"
        }
        Text {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Application.displayName
            color: "white"
            font { pixelSize: 26; bold: true }
        }
    }
    Image {
        id: picture

        anchors.fill: parent
        visible: status === Image.Ready
        source: view.controller.startPicture
        fillMode: Image.PreserveAspectCrop
        objectName: "start picture"
    }
    ChildLayer {
        anchors.fill: parent
        screens: view.controller.children
    }
}

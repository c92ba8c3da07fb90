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
    Item {
        anchors.fill: parent
        objectName: "launch image"
        opacity: view.controller.presenting ? 0 : 1
        visible: opacity > 0

        Behavior on opacity {
            NumberAnimation { duration: 500; easing.type: Easing.InCubic }
        }
        Rectangle {
            anchors.fill: parent
            visible: !picture.visible
            gradient: Gradient {
                GradientStop { position: 0; color: Theme.color }
                GradientStop { position: 1; color: Qt.darker(Theme.color, 1.5) }
            }

            Icon {
                anchors { centerIn: parent; verticalCenterOffset: -40 }
                size: 84
                glyph: "article"
                color: "white"
            }
            PlainText {
                anchors { centerIn: parent; verticalCenterOffset: 30 }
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
    }
}

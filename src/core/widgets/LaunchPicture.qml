import QtQuick
import News.Kit
import News.Core

// What the app shows while it starts: the platform's picture, or else its own sign and name.
Item {
    property alias source: picture.source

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
            anchors { top: parent.verticalCenter; topMargin: 14 }
            width: parent.width
            text: Application.displayName
            color: "white"
            font { pixelSize: 26; bold: true }
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
        }
    }
    Image {
        id: picture

        anchors.fill: parent
        visible: status === Image.Ready
        fillMode: Image.PreserveAspectCrop
        objectName: "start picture"
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Contribute

Item {
    id: view

    required property UploadPopUp controller

    objectName: "upload progress"

    Rectangle {
        id: track

        x: 20
        y: 50
        width: view.width - 60
        height: 2
        color: Colors.strongLine

        Rectangle {
            id: done

            width: track.width * view.controller.progress
            height: track.height
            color: Theme.color

            Behavior on width {
                NumberAnimation { duration: 150 }
            }
        }
    }
    Rectangle {
        x: track.x + done.width - width / 2
        y: track.y - 14
        width: 8
        height: 8
        rotation: 45
        color: Theme.color
    }
    Rectangle {
        x: Math.max(2, track.x + done.width - width / 2)
        y: track.y - 10 - height
        width: 54
        height: 30
        radius: 12
        color: Theme.color

        PlainText {
            anchors.centerIn: parent
            text: view.controller.label
            color: "white"
            font { pixelSize: 16; bold: true }
        }
    }
    PictureButton {
        x: track.x + track.width + 5 - (width - size) / 2
        y: track.y - height / 2
        width: 44
        height: 44
        size: 15
        name: "Clese_Pregres"
        Accessible.name: "关闭进度"
        onTapped: view.controller.closeWanted()
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Sharing

Item {
    id: view

    required property TargetGrid grid

    width: 320
    height: 193

    Repeater {
        model: view.grid.places

        delegate: Tappable {
            id: button

            required property targetPlace record

            x: record.position.x
            y: record.position.y
            width: 54.5
            height: caption.y + caption.height
            objectName: "share:" + record.title
            Accessible.name: record.title
            onTapped: view.grid.shareButtonClick(record.tag)

            Rectangle {
                width: button.width
                height: width
                radius: width / 2
                color: Pictures.color(button.record.icon)

                NamedPicture {
                    anchors.centerIn: parent
                    width: 30
                    height: 30
                    name: button.record.icon
                    color: "white"
                }
            }
            PlainText {
                id: caption

                y: button.width + 7
                width: 54
                height: 12
                text: button.record.title
                color: view.grid.captionColor
                font.pixelSize: 12
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
}

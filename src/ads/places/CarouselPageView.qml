pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Ads

// One advertisement as a page of a carousel: its picture, and a caption on it.
Item {
    id: view

    required property AdBlock controller

    Repeater {
        model: view.controller.rows
        delegate: Picture {
            id: page

            required property adRow record

            width: view.width
            height: view.height
            path: record.picture

            Rectangle {
                y: parent.height - height
                width: parent.width
                height: 30
                color: Colors.veil

                AdMark { x: 20; y: 5; width: isPublic ? 30 : 40; height: 20; isPublic: page.record.isPublic }
                PlainText {
                    x: 55
                    y: 5
                    width: 200
                    height: 20
                    leftPadding: page.record.isPublic ? 0 : 10 // the wider mark reaches into the label
                    text: page.record.content
                    color: "white"
                    font.pixelSize: 12
                    elide: Text.ElideRight
                    verticalAlignment: Text.AlignVCenter
                }
            }
            Tappable {
                anchors.fill: parent
                visible: page.record.takesTap
                objectName: "advertisement:" + page.record.name
                Accessible.name: page.record.content
                onTapped: view.controller.open(page.record)
            }
        }
    }
}

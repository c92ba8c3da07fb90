pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Ads

// The rows under an article: picture, name and one line.
Column {
    id: view

    required property AdBlock controller

    objectName: "article advertisements"
    spacing: 5
    clip: true

    Repeater {
        model: view.controller.rows
        delegate: Tappable {
            id: row

            required property adRow record

            width: 320
            height: 60
            enabled: record.takesTap
            objectName: "advertisement:" + record.name
            Accessible.name: record.name
            onTapped: view.controller.open(record)

            Picture {
                x: 10
                width: 60
                height: 60
                path: row.record.picture
                placeholder: row.record.isPublic ? "favorite" : "campaign"
                ground: row.record.isPublic ? "red" : Colors.blank
            }
            PlainText {
                x: 78
                width: 242
                height: 21
                rightPadding: 10
                text: row.record.name
                color: "#353535"
                font.pixelSize: 13
                elide: Text.ElideRight
                verticalAlignment: Text.AlignVCenter
            }
            PlainText {
                x: 78
                y: 24
                width: 242
                height: 21
                rightPadding: 10
                text: row.record.content
                color: "#b7b7b7"
                font.pixelSize: 11
                elide: Text.ElideRight
                verticalAlignment: Text.AlignVCenter
            }
            AdMark { x: 287; y: 47; width: 23; height: 13; isPublic: row.record.isPublic }
        }
    }
}

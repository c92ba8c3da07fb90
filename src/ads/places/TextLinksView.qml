pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Ads

// A line for each advertisement: its mark, and its words as a link.
Column {
    id: view

    required property AdBlock controller
    readonly property bool plain: controller.plain

    topPadding: 10
    spacing: 5

    Repeater {
        model: view.controller.rows
        delegate: Item {
            id: row

            required property adRow record

            width: view.width
            height: 20

            AdMark {
                isPublic: row.record.isPublic && !view.plain
                x: 10
                y: isPublic ? -2 : 0
                width: view.plain ? 20 : 30
                height: view.plain || isPublic ? 20 : 15
            }
            Tappable {
                x: view.plain ? 35 : 45
                width: 200
                height: 20
                enabled: row.record.takesTap
                Accessible.name: row.record.content
                onTapped: view.controller.open(row.record)

                PlainText {
                    y: view.plain ? 3 : 0
                    width: parent.width
                    text: row.record.content
                    color: "#0099ff"
                    font { pixelSize: 12; underline: row.record.takesTap }
                    elide: Text.ElideRight
                }
            }
        }
    }
}

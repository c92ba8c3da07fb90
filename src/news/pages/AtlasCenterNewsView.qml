pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.News

Rectangle {
    id: view

    required property AtlasCenterNewsViewController controller

    color: Colors.ground

    ColumnList {
        anchors.fill: parent
        page: view.controller
        model: view.controller.tiles
        displayMarginBeginning: 360 // the highest tile: it is seen long after its step has passed
        middleOf: step => step.record.place.y + step.record.place.height / 2

        delegate: Item {
            id: step

            required property waterfallTile record

            width: view.width
            height: record.step

            PhotoSetTile {
                x: step.record.place.x
                y: step.record.place.y
                width: step.record.place.width
                height: step.record.place.height
                record: step.record.row
                pictureHeight: step.record.pictureHeight
                onTapped: view.controller.open(record)
            }
        }
    }
}

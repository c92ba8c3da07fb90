pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.News

Rectangle {
    id: view

    required property AtlasCenterNewsViewController controller

    color: Colors.ground

    ColumnList {
        id: list

        // The reader has not moved the list yet.
        property bool rests: true

        function stayAtTop() {
            if (rests && offset > 0) contentY -= offset;
        }

        anchors.fill: parent
        page: view.controller
        model: view.controller.tiles
        displayMarginBeginning: 360 // the highest tile: it is seen long after its step has passed
        middleOf: step => step.record.place.y + step.record.place.height / 2

        // Tiles that come while another screen covers the list can move its beginning away.
        onScrollingChanged: if (scrolling) rests = false
        onOriginYChanged: Qt.callLater(stayAtTop) // qmllint disable type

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

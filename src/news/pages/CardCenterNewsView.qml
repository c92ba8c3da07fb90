pragma ComponentBehavior: Bound

import QtQuick
import News.News

Rectangle {
    id: view

    required property CardCenterNewsViewController controller

    color: "#f4f5f7"

    ColumnList {
        anchors.fill: parent
        page: view.controller

        delegate: NewsCard {
            width: view.width
            onTapped: view.controller.open(record)
            onPlayed: view.controller.play(record)
        }
    }
}

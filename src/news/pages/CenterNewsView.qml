pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.News

Rectangle {
    id: view

    required property CenterNewsViewController controller

    color: "white"

    ColumnList {
        anchors.fill: parent
        page: view.controller

        delegate: NewsCell {
            width: view.width
            onTapped: view.controller.open(record)
            onPlayed: view.controller.play(record)
        }
    }
}

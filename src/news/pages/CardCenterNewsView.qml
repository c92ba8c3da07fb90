pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.News

Rectangle {
    id: view

    required property CardCenterNewsViewController controller

    color: Colors.ground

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

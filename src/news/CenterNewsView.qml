pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.News

Rectangle {
    id: view

    required property CenterNewsViewController controller

    color: "white"

    ListView {
        id: list

        anchors.fill: parent
        model: view.controller.news
        clip: true
        onAtYEndChanged: if (atYEnd && count > 0 && contentY > 0) view.controller.loadMore()

        delegate: NewsCell {
            required property int index

            width: list.width
            onTapped: view.controller.open(index)
        }
    }
}

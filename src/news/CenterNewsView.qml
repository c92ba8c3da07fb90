pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.News

Rectangle {
    id: view

    required property CenterNewsViewController controller

    color: "white"

    RefreshListView {
        id: list

        anchors.fill: parent
        refresh: view.controller.tableView
        model: view.controller.rows
        onContentYChanged: view.controller.scrolled(contentY - originY, contentHeight, height)

        header: HeadlineBannerView {
            banner: view.controller.banner
            onChosen: index => view.controller.openHeadline(index)
        }
        delegate: NewsCell {
            required property int index

            width: list.width
            onTapped: view.controller.open(index)
            onPlayed: view.controller.play(index)
        }
    }
}

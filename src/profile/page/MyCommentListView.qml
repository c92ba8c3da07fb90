pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Profile

Item {
    id: view

    required property MyCommentList controller

    RefreshListView {
        id: list

        anchors.fill: parent
        objectName: "own comments"
        refresh: view.controller.tableView
        model: view.controller.rows
        head: PersonalHeaderView { header: view.controller.header }

        delegate: MyCommentCell {
            onTouched: view.controller.touched()
            onOpened: view.controller.readMyCommentedNews(record)
            onFolded: view.controller.readMoreSubComments(record.newsId, y - list.contentY)
        }
    }
    PlaceKeeper { id: keeper; list: list; followsRows: false }
    LoadingSign { anchors.fill: parent; shown: view.controller.loading; patience: 200; text: "正在加载..." }
    Connections {
        target: view.controller

        function onPlaceWanted(row: int, distance: real) { keeper.put(row, distance); }
    }
}

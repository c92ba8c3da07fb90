pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Coins

Rectangle {
    id: view

    required property ZvRankingTableView controller

    ListView {
        id: list

        anchors.fill: parent
        bottomMargin: Foot.room
        clip: true
        model: view.controller.rows
        delegate: RankingCell { width: list.width }
    }
    LoadingSign {
        anchors.fill: parent
        text: "数据加载中..."
        shown: view.controller.waiting
    }
}

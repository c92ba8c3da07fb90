pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Coins

Rectangle {
    id: view

    required property EarnGoldScrollView controller

    GridView {
        id: grid

        anchors.fill: parent
        bottomMargin: Math.max(Foot.room, view.controller.contentHeight - contentHeight)
        cellWidth: 105
        cellHeight: 120
        clip: true
        model: view.controller.tiles

        delegate: EarnTileCell {
            width: grid.cellWidth
            height: grid.cellHeight
            onTapped: view.controller.goTotheWebView(record)
        }

        LoginInvitationView {
            parent: grid.contentItem
            z: 2
            width: view.width
            height: 400
            invitation: view.controller.invitation
            onTapped: view.controller.goToLand()
        }
    }
    PleaseLookTile {
        x: 5
        y: Math.min(257, view.height - height - 5)
        visible: grid.count === 0
    }
    LoadingSign {
        anchors.fill: parent
        text: "加载中..."
        shown: view.controller.waiting
    }
}

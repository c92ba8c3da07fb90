pragma ComponentBehavior: Bound

import QtQuick
import News.Chat

// A list of groups, or of service scenes.
ChatListPage {
    id: view

    required property ChatListScreen controller

    screen: controller
    delegate: SceneListCellModel { onTapped: view.controller.choose(record) }
}

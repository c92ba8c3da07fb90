pragma ComponentBehavior: Bound

import QtQuick
import News.Chat

// The agents of a service scene.
ChatListPage {
    id: view

    required property ChatListScreen controller

    screen: controller
    delegate: ContactCellModel { onTapped: view.controller.choose(record) }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Chat

// A list of conversations: the recent ones, those of the advertisements, an agent's customers.
ChatListPage {
    id: view

    required property ConversationListScreen controller

    screen: controller
    onScrollingChanged: if (scrolling) controller.closeSwipedRow()

    delegate: SwipedCell {
        swipeable: view.controller.swipeable
        onChosen: view.controller.tap(record)
        onHeld: row => view.controller.handleTableviewCellLongPressed(row)
        onSwiped: open => view.controller.swipe(record, open)
        onDeleted: view.controller.deleteSwipedRow()
    }
}

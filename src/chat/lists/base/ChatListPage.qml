import QtQuick
import News.Core
import News.Chat

// The frame of every list of the chat: the bar, the rows below it, and the face of an empty list.
Rectangle {
    id: page

    required property ChatListScreen screen
    property alias delegate: list.delegate
    readonly property alias scrolling: list.scrolling

    RefreshListView {
        id: list

        objectName: "chatList"
        y: bar.height
        width: page.width
        height: page.height - y - page.screen.bottomRoom
        refresh: page.screen.refresh
        model: page.screen.rows
        reuseItems: false // a cell that was swiped must not bring its movement to another row
    }
    NobodyFace {
        anchors.fill: list
        screen: page.screen
        tappable: page.screen.refresh.header !== null
        onTapped: page.screen.tapEmptyFace()
    }
    ChatBar { id: bar; screen: page.screen }
}

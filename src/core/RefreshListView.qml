pragma ComponentBehavior: Bound

import QtQuick
import News.Core

// A list that is pulled down to refresh, goes on at its end, and says why it is empty. Set model and delegate
// as for any list; a delegate's rows are used again, so it keeps nothing of its own.
ListView {
    id: view

    required property RefreshList refresh
    readonly property bool ended: contentY - originY > 0 && atYEnd

    clip: true
    reuseItems: true
    cacheBuffer: 160
    boundsBehavior: Flickable.DragOverBounds
    bottomMargin: refresh.footer && count > 0 ? 50 : 0

    onMovementEnded: if (ended && refresh.footer) refresh.startUpLoading()

    Repeater {
        parent: view.contentItem
        model: view.refresh.header ? 1 : 0
        delegate: RefreshHeader { header: view.refresh.header; list: view }
    }
    Repeater {
        parent: view.contentItem
        model: view.bottomMargin > 0 ? 1 : 0
        delegate: LoadMoreFooter { y: view.originY + view.contentHeight; footer: view.refresh.footer }
    }
    RefreshFace { parent: view; refresh: view.refresh; empty: view.count === 0 }
    Connections {
        target: view.refresh

        function onTopWanted(animated: bool) { view.positionViewAtBeginning(); }
    }
}

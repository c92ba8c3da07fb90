pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// A list that is pulled down to refresh, goes on at its end, and says why it is empty. Set model and delegate
// as for any list; a delegate's rows are used again, so it keeps nothing of its own.
ListView {
    id: view

    required property RefreshList refresh
    // Stands above the first row and scrolls with it, in place of a header. Its height may change.
    property Item head: null
    // Stands below the last row and scrolls with it.
    property Item foot: null
    // How much of the list's upper end lies under bars.
    property real cover: 0
    property bool showsIndicator: true
    // Rows that come in above leave the others where they are, even at the list's beginning.
    property bool keepsPlace: false
    // How far the reader has scrolled; negative while the list is pulled down.
    readonly property real offset: contentY - originY + pull.lead
    // The reader moves the list, by finger or wheel.
    readonly property bool scrolling: dragging || flicking || wheel.rolling
    readonly property bool hasFooter: refresh.footer !== null && count > 0
    // The reader has come down to the footer.
    readonly property bool ended: offset > 0 && hasFooter && contentY + height > originY + contentHeight

    // Puts the last row at the lower edge. The list guesses at the heights of rows that it has not made, and
    // would take a long text for a short one.
    function placeAtEnd() {
        pull.letGo();
        forceLayout();
        positionViewAtEnd();
        const last = itemAtIndex(count - 1);
        // One point short of the end: only a move makes it fill the room above that row.
        if (last) contentY = last.y + last.height - height - 1;
        contentY = Math.max(originY - topMargin, originY + contentHeight + bottomMargin - height);
    }

    clip: true
    pixelAligned: true
    reuseItems: true
    cacheBuffer: 160
    boundsBehavior: Flickable.DragOverBounds
    topMargin: pull.lead + pull.room
    bottomMargin: (hasFooter ? 50 : 0) + footPlace.height + (count > 0 ? Foot.room : 0)

    onDragStarted: wheel.halt()
    onScrollingChanged: indicator.active = scrolling
    onDragEnded: if (ended) refresh.startUpLoading()
    onEndedChanged: if (ended && scrolling && !dragging) nextPage.restart()

    ScrollIndicator.vertical: ScrollIndicator {
        id: indicator

        topPadding: view.cover + 2
        visible: view.showsIndicator
    }

    // Not at once: rows must not change while the list lays them out.
    Timer { id: nextPage; interval: 1; onTriggered: view.refresh.startUpLoading() }
    WheelScroller { id: wheel; parent: view; anchors.fill: parent; list: view }
    RefreshPull {
        id: pull

        list: view
        header: view.refresh.header
        wantedLead: view.cover + headPlace.height
    }
    Item {
        id: headPlace

        parent: view.contentItem
        y: view.originY - height
        width: view.width
        height: view.head ? view.head.height : 0
        children: view.head ? [view.head] : []
    }
    Item {
        id: footPlace

        parent: view.contentItem
        y: view.originY + view.contentHeight
        width: view.width
        height: view.foot && view.count > 0 ? view.foot.height : 0
        visible: height > 0
        children: view.foot ? [view.foot] : []
    }
    Repeater {
        parent: view.contentItem
        model: view.refresh.header ? 1 : 0
        delegate: RefreshHeader {
            y: headPlace.y - height
            width: view.width
            height: view.height
            visible: view.offset < 0
            header: view.refresh.header
        }
    }
    Repeater {
        parent: view.contentItem
        model: view.hasFooter ? 1 : 0
        delegate: LoadMoreFooter {
            y: view.originY + view.contentHeight
            width: view.width
            footer: view.refresh.footer
        }
    }
    Repeater {
        model: view.keepsPlace ? 1 : 0
        delegate: PlaceKeeper {
            list: view
            onReturning: pull.letGo()
        }
    }
    Connections {
        target: view.refresh

        function onTopWanted(animated: bool) {
            wheel.halt();
            pull.showTop(animated);
        }
    }
    RefreshFace {
        parent: view.contentItem
        y: view.originY
        width: view.width
        height: view.height - pull.lead
        refresh: view.refresh
        count: view.count
    }
}

import QtQuick

// Holds the row that the reader sees first where it stands, when rows come in above it.
Item {
    id: keeper

    required property ListView list
    // Off for an owner who only wants to put rows in their places.
    property bool followsRows: true
    // The row that is held, or -1, and how far below the list's upper edge.
    property int row: -1
    property real distance: 0

    // The list is about to be moved back to the row.
    signal returning

    function hold() { holdFrom(0); }

    // Rows before this one are passed over.
    function holdFrom(first: int) {
        list.forceLayout();
        row = Math.max(first, list.indexAt(list.width / 2, list.contentY));
        const item = list.itemAtIndex(row);
        if (item) distance = item.y - list.contentY;
        else row = -1;
    }

    function put(wanted: int, below: real) {
        list.forceLayout();
        row = wanted;
        distance = below;
        comeBack();
    }

    function comeBack() {
        if (row < 0) return;
        returning();
        list.positionViewAtIndex(row, ListView.Beginning);
        const item = list.itemAtIndex(row);
        const first = list.originY - list.topMargin;
        const last = list.originY + list.contentHeight + list.bottomMargin - list.height;
        if (item) list.contentY = Math.max(first, Math.min(item.y - distance, last));
        row = -1;
    }

    Connections {
        target: keeper.list.model
        enabled: keeper.followsRows

        function onRowsAboutToBeInserted(parent, first: int, last: int) {
            const holding = keeper.row >= 0;
            if (!holding) keeper.hold();
            if (first <= keeper.row) keeper.row += last - first + 1;
            else if (!holding) keeper.row = -1;
            // When the list has heard of them too.
            Qt.callLater(keeper.comeBack); // qmllint disable type
        }
        function onRowsRemoved(parent, first: int, last: int) {
            if (first <= keeper.row) keeper.row = Math.max(first, keeper.row - (last - first + 1));
        }
    }
}

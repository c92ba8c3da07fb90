import QtQuick
import News.Core
import News.News

// What the pages of all columns share: the headlines above the items, and the pager's bars over both.
RefreshListView {
    id: list

    required property ColumnPage page
    // How far below its delegate's top the middle of a row is seen.
    property var middleOf: item => item.height / 2

    function tellWhatIsInSight() {
        const top = contentY + cover, bottom = contentY + height, last = indexAt(width / 2, bottom - 1);
        const endsInView = atYEnd && contentHeight > 0; // and is not just waiting to be laid out
        page.advertisements.setRowsInReach(endsInView ? count : last + 1);
        for (const row of page.advertisements.unseenRows()) {
            const item = itemAtIndex(row);
            const middle = item ? item.y + middleOf(item) : Infinity;
            if (middle >= top && middle <= bottom) page.advertisements.rowIsSeen(row);
        }
    }

    refresh: page.tableView
    model: page.rows
    cover: page.barsHeight
    head: HeadlineBannerView {
        width: list.width
        banner: list.page.banner
        onChosen: headline => list.page.openHeadline(headline)
    }

    // New rows and the spring at the end move the list too, but only the reader moves the bars.
    onOffsetChanged: if (scrolling || offset <= 0) page.scrolled(contentY, offset, atYEnd)
    onContentYChanged: glance.start()
    onContentHeightChanged: glance.start()

    // Not at once: a new row has no place yet.
    Timer { id: glance; interval: 1; onTriggered: list.tellWhatIsInSight() }
    Connections {
        target: list.page.advertisements

        function onGlanceWanted() { glance.start(); }
    }
}

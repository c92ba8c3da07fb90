import QtQuick
import News.Core
import News.News

// What the pages of all columns share: the headlines above the items, and the pager's bars over both.
RefreshListView {
    id: list

    required property ColumnPage page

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
}

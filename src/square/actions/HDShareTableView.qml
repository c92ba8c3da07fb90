import QtQuick
import News.Core
import News.Square

// A list of posts that is pulled and paged. Scrolling it, or touching it beside its posts, puts away what the
// reader has opened on them.
RefreshListView {
    id: table

    required property PostActions actions

    onScrollingChanged: if (scrolling) actions.changePopView()

    BesideThePosts { list: table; actions: table.actions }
}

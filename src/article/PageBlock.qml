import QtQuick
import News.Kit
import News.Article

// The web page as one block of the article's scroll. The web view is at most as tall as the screen: it stands
// where the reader looks, and shows the part of the page that belongs there.
Item {
    id: block

    required property ArticlePage page
    required property Flickable scroll
    readonly property real screenful: 568 - 22 - 50

    height: page.stands ? page.height : scroll.height

    ViewHost {
        id: window

        y: Math.max(0, Math.min(block.scroll.contentY, block.height - height))
        width: parent.width
        height: block.page.stands ? Math.min(block.height, block.screenful) : block.height
        objectName: "article page"
        controller: block.page.contentWebView
        onYChanged: block.page.scrollTo(y)
    }
    // Over the web view, which would keep the wheel for itself. Until the page stands it may.
    Item {
        anchors.fill: window
        visible: block.page.stands

        WheelHandler {
            target: null
            onWheel: event => {
                const wanted = block.scroll.contentY - (event.pixelDelta.y || event.angleDelta.y);
                const last = Math.max(0, block.scroll.contentHeight - block.scroll.height);
                block.scroll.contentY = Math.max(0, Math.min(wanted, last));
            }
        }
    }
}

import QtQuick
import News.Kit

// Grows across the window while a page loads, and fades when it is there.
Rectangle {
    id: line

    required property WebPage page

    objectName: "progress line"
    width: 320 * (page.loading ? Math.max(8, page.progress) : 100) / 100
    color: "#7ed0ff"
    opacity: page.loading ? 1 : 0

    Behavior on width {
        enabled: line.page.loading
        NumberAnimation { duration: 200 }
    }
    Behavior on opacity {
        NumberAnimation { duration: 300 }
    }
}

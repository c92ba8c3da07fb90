import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.Article

Rectangle {
    id: view

    required property ListAndCardNewDetailViewController controller
    readonly property ArticlePage page: controller.page
    readonly property real barHeight: 50

    color: "white"

    Flickable {
        id: scroll

        y: view.controller.fullScreen ? 22 : 64
        width: parent.width
        height: parent.height - y - view.barHeight
        contentHeight: blocks.height
        objectName: "article"
        onContentYChanged: view.controller.scrollViewDidScroll(contentY, contentHeight, height)
        onDragEnded: view.controller.hiddenKeyBoard()

        Behavior on y {
            NumberAnimation { duration: view.controller.fullScreen ? 500 : 400; easing.type: Easing.InOutQuad }
        }

        Column {
            id: blocks

            width: parent.width

            PageBlock {
                width: parent.width
                page: view.page
                scroll: scroll
            }
            // The advertisement's place, a little below the page.
            Item {
                width: parent.width
                height: view.page.stands ? 144 : 0

                ViewHost {
                    y: 14
                    width: parent.width
                    height: 130
                    controller: view.controller.linkADSView
                }
            }
            CommentsBlock {
                width: parent.width
                visible: view.page.stands
                comments: view.controller.comments
                // Taps beside the comments reach down to the end of the screen.
                minimumHeight: scroll.height - y
                onTapped: view.controller.hiddenKeyBoard()
            }
        }
    }
    Rectangle {
        width: parent.width
        height: 22
        visible: scroll.y < 64
        color: Theme.color
    }
    LoadFailure {
        anchors { fill: parent; topMargin: 64 }
        visible: view.controller.failure !== ""
        text: view.controller.failure
        onTapped: view.controller.reloadNews()
    }
    LoadingSign {
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: 7 }
        shown: view.controller.loading
    }
    CustomNavBar {
        nav: view.controller.nav
        y: view.controller.fullScreen ? -height : 0
        opacity: view.controller.fullScreen ? 0 : 1

        Behavior on y {
            NumberAnimation { duration: 400; easing.type: Easing.InOutQuad }
        }
        Behavior on opacity {
            NumberAnimation { duration: 400 }
        }
    }
    ChildLayer {
        anchors.fill: parent
        screens: view.controller.children
    }

    Connections {
        target: view.page

        function onStood(scrolled: real) { scroll.contentY = scrolled; }
    }
}

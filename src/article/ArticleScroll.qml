pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.Article

// Page, advertisement, recommended reading and comments in one scroll.
SideSwipeArea {
    id: area

    required property ListAndCardNewDetailViewController controller
    readonly property ArticlePage page: controller.page

    function within(offset: real): real {
        return Math.max(0, Math.min(offset, scroll.contentHeight - scroll.height));
    }

    onSwipedRight: controller.leftButtonPress()
    onSwipedLeft: controller.readAllComment()

    Flickable {
        id: scroll

        anchors.fill: parent
        contentHeight: text.height + below.height + Foot.room
        flickableDirection: Flickable.VerticalFlick
        flickDeceleration: 3500
        pixelAligned: true
        clip: true
        objectName: "article"
        Foot.cleared: true
        onContentYChanged: {
            area.page.setOffset(contentY);
            if (moving || gliding.running) area.controller.scrollViewDidScroll(contentY, contentHeight, height);
        }
        onDragStarted: gliding.stop()
        onDragEnded: area.controller.hiddenKeyBoard()

        ScrollIndicator.vertical: ScrollIndicator {
            minimumSize: 0.05
            active: scroll.moving || gliding.running
        }

        Item {
            id: text

            width: scroll.width
            height: area.page.stands ? area.page.height : area.page.windowHeight
            clip: true

            ViewHost {
                y: area.page.windowTop
                // Not the parent's, which is 0 at first: a lent web view would lay its former page out anew.
                width: area.page.windowWidth
                height: area.page.windowHeight
                objectName: "article page"
                controller: area.page.contentWebView
            }
        }
        // Made only when the page stands, which is then there sooner.
        Item {
            id: below

            y: text.height
            height: childrenRect.height

            Repeater {
                model: area.page.stands ? 1 : 0

                delegate: BelowArticle {
                    width: scroll.width
                    controller: area.controller
                    // Taps beside the comments reach down to the end of the screen.
                    minimumHeight: scroll.height - text.height
                }
            }
        }
    }
    // Over the web view, which would keep the wheel for itself.
    Item {
        anchors.fill: parent

        WheelHandler {
            target: null
            acceptedDevices: PointerDevice.AllDevices
            onWheel: event => {
                const from = gliding.running ? gliding.to : scroll.contentY;
                scroll.cancelFlick();
                gliding.stop();
                gliding.to = area.within(from - (event.pixelDelta.y || event.angleDelta.y));
                gliding.start();
            }
        }
    }
    NumberAnimation { id: gliding; target: scroll; property: "contentY"; duration: 160; easing.type: Easing.OutCubic }

    Connections {
        target: area.page

        function onPlaceMoved(offset: real) {
            gliding.stop();
            scroll.contentY = area.within(offset);
        }
    }
}

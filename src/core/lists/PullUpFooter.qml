import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// The strip below the last row of a list that belongs to a PullRefreshTableViewController. The list leaves room for
// it in its lower margin; a RefreshListView does so for its `foot`.
Item {
    id: footer

    required property PullRefreshTableViewController controller
    required property Flickable list
    property bool showsArrow: true
    // Where the list glides, measured from its end: rows may go meanwhile.
    property real place: 0

    function offset(): real { return list.contentY - list.originY + list.topMargin; }
    function end(): real { return list.originY + list.contentHeight + list.bottomMargin - list.height; }
    function beyond(): real { return list.contentY - end(); }

    width: 320
    height: controller.footerHeight
    objectName: "pull-up footer"
    onPlaceChanged: if (glide.running) list.contentY = Math.max(list.originY - list.topMargin, end() + place)

    Icon {
        x: 6
        width: 27
        height: parent.height
        glyph: "arrow_upward"
        size: 20
        color: Colors.quietText
        visible: footer.showsArrow && !footer.controller.spinning
        rotation: footer.controller.arrowTurned ? 180 : 0

        Behavior on rotation {
            NumberAnimation { duration: 180 }
        }
    }
    BusyIndicator {
        x: footer.showsArrow ? 10 : 100
        y: 10
        width: 20
        height: 20
        padding: 0
        palette.dark: Colors.quietText
        running: footer.controller.spinning
        visible: running
    }
    PlainText {
        anchors.centerIn: parent
        text: footer.controller.refreshLabel
        color: Colors.quietText
        font { pixelSize: footer.showsArrow ? 12 : 14; bold: footer.showsArrow }
    }
    NumberAnimation {
        id: glide

        target: footer
        property: "place"
        to: -footer.height
        duration: 300
        easing.type: Easing.OutCubic
    }
    Connections {
        target: footer.list

        function onDragStarted() {
            glide.stop();
            footer.controller.scrollViewWillBeginDragging();
        }
        function onContentYChanged() { footer.controller.scrollViewDidScroll(footer.offset(), footer.beyond()); }
        function onDragEnded() { footer.controller.scrollViewDidEndDragging(footer.offset(), footer.beyond()); }
        function onMovementEnded() {
            footer.controller.scrollViewDidEndDecelerating(footer.offset(), footer.beyond());
        }
    }
    Connections {
        target: footer.controller

        function onTuckWanted() {
            // A list that still runs on comes back when it rests.
            if (footer.list.dragging || footer.list.flicking) return;
            glide.from = footer.beyond();
            glide.restart();
        }
    }
}

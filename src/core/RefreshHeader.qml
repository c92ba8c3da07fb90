import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// The strip above the first row of a list that can be pulled down. It is written inside the list.
Rectangle {
    id: strip

    required property EGORefreshTableHeaderView header
    required property Flickable list
    readonly property bool pulling: header.state === EGORefreshTableHeaderView.Pulling
    readonly property bool loading: header.state === EGORefreshTableHeaderView.Loading
    readonly property real offset: list.contentY - list.originY

    y: list.originY - height
    width: list.width
    height: list.height
    color: "#dddddd"

    Icon {
        x: 75
        y: parent.height - 36
        size: 24
        glyph: "arrow_downward"
        color: "#5b8db8"
        visible: !strip.loading
        rotation: strip.pulling ? 180 : 0

        Behavior on rotation {
            NumberAnimation { duration: 180 }
        }
    }
    BusyIndicator {
        x: 72
        y: parent.height - 35
        width: 20
        height: 20
        padding: 0
        running: strip.loading
        visible: running
    }
    Text {
        y: parent.height - 42
        width: parent.width
        height: 20
        text: strip.header.status
        color: "#636363"
        font { pixelSize: 11; bold: true }
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
    Text {
        y: parent.height - 22
        width: parent.width
        height: 20
        text: strip.header.lastUpdated
        visible: !strip.pulling
        color: "#8a9099"
        font.pixelSize: 9
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }

    NumberAnimation { id: closing; target: strip.list; property: "topMargin"; to: 0; duration: 300 }
    Connections {
        target: strip.list

        function onContentYChanged() {
            strip.header.egoRefreshScrollViewDidScroll(strip.offset, strip.list.dragging);
        }
        function onDraggingChanged() {
            if (!strip.list.dragging) strip.header.egoRefreshScrollViewDidEndDragging(strip.offset);
        }
    }
    Connections {
        target: strip.header

        function onInsetChanged() {
            if (strip.header.inset === 0 && !strip.loading) return closing.restart();
            closing.stop();
            strip.list.topMargin = strip.header.inset;
        }
    }
}

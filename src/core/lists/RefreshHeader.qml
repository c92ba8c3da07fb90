import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// The strip above the first row of a list that can be pulled down.
Rectangle {
    id: strip

    required property EGORefreshTableHeaderView header
    readonly property bool pulling: header.state === EGORefreshTableHeaderView.Pulling
    readonly property bool loading: header.state === EGORefreshTableHeaderView.Loading
    readonly property color ink: "#636363"

    color: "#dddddd"

    Icon {
        x: 71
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
        palette.dark: strip.ink
        running: strip.loading
        visible: running
    }
    PlainText {
        y: parent.height - 42
        width: parent.width
        height: 20
        text: strip.header.status
        color: strip.ink
        font { pixelSize: 11; bold: true }
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
    PlainText {
        y: parent.height - 22
        width: parent.width
        height: 20
        text: strip.header.lastUpdated
        visible: !strip.pulling
        color: "#b2b2b2"
        font.pixelSize: 9
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// What stands in a list without rows: that something is under way, that there is nothing, or that nothing
// could be had. A tap tries again.
Item {
    id: face

    required property RefreshList refresh
    readonly property bool headerSpins: refresh.header !== null
                                        && refresh.header.state === EGORefreshTableHeaderView.Loading

    BusyIndicator {
        anchors.centerIn: parent
        width: 37
        height: 37
        padding: 0
        palette.dark: "#8a9099"
        running: face.visible && face.refresh.busy && !face.headerSpins
        visible: running
    }
    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        // A failure leaves the middle of the screen to the toast that tells its cause.
        y: face.refresh.failed ? 44 : (parent.height - height) / 2
        width: parent.width - 80
        spacing: 16
        opacity: touch.pressed ? 0.6 : 1
        visible: !face.refresh.busy && label.text !== ""

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 72
            glyph: face.refresh.failed ? "cloud_off" : face.refresh.emptyGlyph
            color: "#c3c8ce"
        }
        Text {
            id: label

            width: parent.width
            text: face.refresh.failed ? "数据加载失败啦！点击页面刷新" : face.refresh.emptyText
            textFormat: Text.PlainText
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
            color: "#8a9099"
            font.pixelSize: 15
        }
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        enabled: !face.refresh.busy && label.text !== ""
        onClicked: face.refresh.startReloading()
    }
}

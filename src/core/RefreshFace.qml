import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// What stands in a list without rows: that something is under way, that there is nothing, or that nothing
// could be had. A tap tries again.
Item {
    id: face

    required property RefreshList refresh
    required property bool empty

    anchors.fill: parent
    visible: empty

    BusyIndicator {
        anchors.centerIn: parent
        width: 37
        height: 37
        running: face.empty && face.refresh.busy
        visible: running
    }
    Column {
        anchors.centerIn: parent
        width: parent.width - 80
        spacing: 16
        opacity: touch.pressed ? 0.6 : 1
        visible: !face.refresh.busy && label.text !== ""

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            size: 72
            glyph: face.refresh.failed ? "cloud_off" : "inbox"
            color: "#c3c8ce"
        }
        Text {
            id: label

            width: parent.width
            text: face.refresh.failed ? "数据加载失败啦！点击页面刷新" : face.refresh.emptyText
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
            color: "#999999"
            font.pixelSize: 16
        }
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        enabled: !face.refresh.busy
        onClicked: face.refresh.startReloading()
    }
}

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// What stands in a list without rows: that something is under way, that there is nothing, or that nothing
// could be had. A tap tries again, or does what the owner has chosen. After a failure, a login tries again too.
Tappable {
    id: face

    required property RefreshList refresh
    // The list's rows.
    required property int count
    readonly property bool headerSpins: refresh.header !== null
                                        && refresh.header.state === EGORefreshTableHeaderView.Loading

    visible: count === 0
    enabled: refresh.faceTappable
    pressedOpacity: 0.6
    Accessible.name: why.text
    onTapped: refresh.tapFace()

    Connections {
        target: Logins
        enabled: face.count === 0 && face.refresh.failed // also while another screen covers it

        function onFollowed() { face.tapped(); }
    }
    BusyIndicator {
        anchors.centerIn: parent
        width: 37
        height: 37
        padding: 0
        palette.dark: Colors.quietText
        running: face.visible && face.refresh.busy && !face.headerSpins
        visible: running
    }
    BlankFace {
        id: why

        anchors.horizontalCenter: parent.horizontalCenter
        // A failure leaves the middle of the screen to the toast that tells its cause.
        y: face.refresh.failed ? 44 : (parent.height - height) / 2
        width: parent.width - 80
        visible: !face.refresh.busy && text !== ""
        picture: face.refresh.failed ? "newsdetail-wufaxianshi-ico" : face.refresh.emptyPicture
        text: face.refresh.failed ? "数据加载失败啦！点击页面刷新" : face.refresh.emptyText
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

// One row of a conversation: its time, the avatar, and a bubble or a trade card.
Item {
    id: row

    required property messageCell record
    required property ConversationTable table
    // Read once: each look into the record copies it.
    readonly property string messageId: record.messageId
    readonly property bool isTradeCard: record.isTradeCard
    readonly property rect avatar: record.avatar
    readonly property rect failureMark: record.failureMark

    width: 320
    height: record.height

    MouseArea {
        anchors.fill: parent
        onClicked: row.table.didSelectRow(row.messageId)
        onDoubleClicked: {} // opens nothing twice
    }
    PlainText {
        x: 85
        y: row.isTradeCard ? 2.5 : 5
        width: 150
        height: 15
        text: row.record.time
        color: row.isTradeCard ? "#595959" : Colors.quietText
        font.pixelSize: 12
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
    PlainText {
        x: 65
        y: 27
        width: 200
        text: row.record.senderName
        color: Colors.quietText
        font.pixelSize: 11
        horizontalAlignment: Text.AlignLeft
        elide: Text.ElideRight
    }
    Tappable {
        objectName: "avatar"
        x: row.avatar.x
        y: row.avatar.y
        width: 40
        height: 40
        visible: row.avatar.width > 0
        color: Colors.outline
        pressedOpacity: 1
        Accessible.name: "头像"
        onTapped: row.table.userIconClick(row.messageId)

        Picture {
            id: face

            anchors { fill: parent; margins: 1 }
            address: row.record.avatarAddress
            placeholder: ""
            ground: Colors.bar

            NamedPicture {
                anchors { fill: parent; margins: 4 }
                name: row.record.avatarPicture
                visible: !face.loaded
            }
        }
    }
    MessageBubble {
        record: row.record
        table: row.table
        visible: !row.isTradeCard
    }
    Repeater {
        model: row.failureMark.width > 0 ? 1 : 0
        delegate: Tappable {
            x: row.failureMark.x - 8
            y: row.failureMark.y - 8
            width: 36
            height: 36
            Accessible.name: "发送失败"
            onTapped: row.table.offerResending(row.messageId)

            NamedPicture { x: 8; y: 8; width: 20; height: 20; name: "sendMsg_faile" }
        }
    }
    Repeater {
        model: row.record.isVoice ? 1 : 0
        delegate: VoiceSigns {
            record: row.record
            playing: row.messageId !== "" && row.table.playingVoice === row.messageId
        }
    }
    Repeater {
        model: row.isTradeCard ? 1 : 0
        delegate: TradeCard { record: row.record }
    }
}

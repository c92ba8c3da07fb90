pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

// A bubble with what it holds. A press of one second opens its menu.
Tappable {
    id: bubble

    required property messageCell record
    required property ConversationTable table
    readonly property string messageId: record.messageId
    readonly property rect frame: record.bubble
    readonly property rect labelFrame: record.label
    readonly property rect pictureFrame: record.picture
    readonly property rect linkFrame: record.linkButton
    readonly property bool isPicture: record.isPicture
    readonly property bool isVoice: record.isVoice

    objectName: "bubble"
    x: frame.x
    y: frame.y
    width: frame.width
    height: frame.height
    pressedOpacity: 1
    pressAndHoldInterval: 1000
    Accessible.name: isVoice ? "语音" : isPicture ? "图片" : "消息"
    onTapped: {
        if (isVoice) table.playVoice(messageId);
        else if (isPicture) table.cellImageClick(messageId);
        else table.didSelectRow(messageId);
    }
    onDoubleClicked: {} // is one tap
    onPressAndHold: table.offerMenu(messageId)

    BubbleShape {
        frame: bubble.record.shape
        standsRight: bubble.record.standsRight
        isWelcome: bubble.record.isWelcome
        pressed: bubble.pressed
    }
    NobOHAttributedLabel {
        x: bubble.labelFrame.x
        y: bubble.labelFrame.y
        visible: bubble.labelFrame.width > 0
        content: bubble.record.text
        opensPages: false
        pressAndHoldInterval: bubble.pressAndHoldInterval
        onLinkTapped: link => bubble.table.followLink(bubble.messageId, link)
    }
    Repeater {
        model: bubble.isPicture || bubble.pictureFrame.width > 0 ? 1 : 0
        delegate: Item {
            anchors.fill: parent

            PictureFile {
                address: bubble.record.awaitedPicture
                onFileChanged: if (address !== "") bubble.table.pictureArrived(bubble.record.messageId)
            }
            Icon {
                anchors.centerIn: parent
                size: 36
                glyph: "image"
                color: bubble.record.standsRight ? "white" : Colors.faintSign
                visible: bubble.pictureFrame.width === 0
            }
            BubblePhotoView {
                x: bubble.pictureFrame.x
                y: bubble.pictureFrame.y
                width: bubble.pictureFrame.width
                height: bubble.pictureFrame.height
                pictures: bubble.table.pictures
                photo: bubble.record.photo

                // Goods have words beside their picture.
                MouseArea {
                    anchors.fill: parent
                    visible: !bubble.isPicture
                    pressAndHoldInterval: bubble.pressAndHoldInterval
                    onClicked: bubble.table.cellImageClick(bubble.messageId)
                    onPressAndHold: bubble.table.offerMenu(bubble.messageId)
                }
            }
        }
    }
    Repeater {
        model: bubble.linkFrame.width > 0 ? 1 : 0
        delegate: Tappable {
            x: bubble.linkFrame.x
            y: bubble.linkFrame.y - 5
            width: bubble.linkFrame.width
            height: bubble.linkFrame.height + 10
            Accessible.name: "点击链接"
            onTapped: bubble.table.adButton(bubble.messageId)
            onDoubleClicked: {} // opens one page

            PlainText {
                anchors.verticalCenter: parent.verticalCenter
                text: "点击链接"
                color: "blue"
                font.pixelSize: 15
            }
        }
    }
}

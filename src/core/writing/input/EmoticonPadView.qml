pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// An emoticon pad's face: pages of emoticons, a dot a page, and the keys below.
Rectangle {
    id: view

    required property EmoticonPad controller
    readonly property padStyle style: controller.style

    function showSet(set: int) {
        if (set !== controller.set) pages.rewind();
        controller.showSet(set);
    }

    objectName: "emoticon board"
    color: Colors.lightGround

    EmoticonPages {
        id: pages

        width: parent.width
        height: view.style.pagesHeight
        pad: view.controller
    }
    Connections {
        target: view.controller

        function onPageWanted(page: int) { pages.turnTo(page); }
    }
    PlainText {
        anchors.centerIn: pages
        visible: view.controller.set === 0 && view.controller.pictures.length === 0
        text: "还没有用过的表情"
        color: Colors.quietText
        font.pixelSize: 13
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: view.style.dotsMiddle - 10

        Repeater {
            model: view.controller.pageCount

            delegate: Tappable {
                id: dot

                required property int index

                objectName: "emoticon page " + (index + 1)
                width: 14
                height: 20
                onTapped: pages.turnTo(index)

                Rectangle {
                    anchors.centerIn: parent
                    width: 4.5
                    height: 4.5
                    radius: 2.25
                    color: dot.index === pages.page ? view.style.currentDot : view.style.dot
                }
            }
        }
    }
    Rectangle {
        id: tabs

        readonly property real keyWidth: width / (view.controller.tabs.length + (view.controller.hasRecents ? 2 : 1))

        x: view.style.tabs.x
        y: view.style.tabs.y
        width: view.style.tabs.width
        height: view.style.tabs.height
        visible: width > 0
        color: "#e8e8e8"

        Row {
            EmoticonPadKey {
                width: tabs.keyWidth
                visible: view.controller.hasRecents
                objectName: "recent emoticons"
                glyph: "history"
                chosen: view.controller.set === 0
                onTapped: view.showSet(0)
            }
            Repeater {
                model: view.controller.tabs

                delegate: EmoticonPadKey {
                    required property string modelData
                    required property int index

                    width: tabs.keyWidth
                    objectName: "emoticon set " + (index + 1)
                    picture: modelData
                    chosen: view.controller.set === index + 1
                    onTapped: view.showSet(index + 1)
                }
            }
            EmoticonPadKey {
                width: tabs.keyWidth
                objectName: "delete"
                glyph: "backspace"
                onTapped: view.controller.pressDelete()
            }
        }
    }
    Hairline { y: send.y - 1; visible: send.visible; color: Colors.edge }
    Tappable {
        id: send

        objectName: "send from pad"
        Accessible.name: "发送"
        x: view.style.sendButton.x
        y: view.style.sendButton.y
        width: view.style.sendButton.width
        height: view.style.sendButton.height
        visible: width > 0
        enabled: view.controller.sendEnabled
        color: enabled ? Colors.action : Colors.disabled
        onTapped: view.controller.pressSend()

        PlainText {
            anchors.centerIn: parent
            text: "发送"
            color: send.enabled ? "white" : Colors.quietText
            font.pixelSize: 15
        }
    }
    Rectangle {
        id: tip

        readonly property rect key: view.controller.frameOf(Math.max(0, view.controller.held))

        objectName: "emoticon tip"
        x: Math.max(0, Math.min(key.x + (key.width - width) / 2 - pages.contentX, view.width - width))
        y: key.y + key.height / 2 - 70 - height / 2
        width: 66
        height: 108
        visible: view.controller.held >= 0
        radius: 10
        color: "white"
        border.color: Colors.outline

        PlainText {
            x: 17
            y: 17
            width: 32
            height: 32
            text: view.controller.pictures[view.controller.held] ?? ""
            font.pixelSize: 27
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        PlainText {
            x: 8
            y: 50
            width: 50
            height: 20
            text: view.controller.nameAt(view.controller.held)
            font.pixelSize: 12
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 8
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// The emoticon board's face: pages of emoticons, a dot a page, and the keys below.
Rectangle {
    id: view

    required property FaceBoard controller

    function choose(table: int) {
        if (table !== controller.numb) {
            turn.stop();
            grid.contentX = 0;
        }
        controller.emjButAction(table);
    }

    objectName: "emoticon board"
    color: Colors.lightGround

    Flickable {
        id: grid

        readonly property int page: Math.floor(Math.abs(contentX) / width)

        width: parent.width
        height: 190
        contentWidth: view.controller.pageCount * width
        contentHeight: height
        clip: true
        flickableDirection: Flickable.HorizontalFlick
        boundsBehavior: Flickable.DragOverBounds
        onFlickStarted: {
            const forward = horizontalVelocity > 0;
            cancelFlick();
            turn.toPage(forward ? Math.ceil(contentX / width) : Math.floor(contentX / width));
        }
        onMovementEnded: if (!turn.running) turn.toPage(Math.round(contentX / width))

        NumberAnimation {
            id: turn

            function toPage(page: int) {
                to = Math.max(0, Math.min(page, view.controller.pageCount - 1)) * grid.width;
                restart();
            }

            target: grid
            property: "contentX"
            duration: 250
            easing.type: Easing.OutCubic
        }
        Repeater {
            model: view.controller.pictures

            delegate: Tappable {
                id: face

                required property string modelData
                required property int index
                readonly property int slot: index % 28

                x: Math.floor(index / 28) * grid.width + slot % 7 * 44 - 1
                y: Math.floor(slot / 7) * 44 + 1
                width: 44
                height: 44
                pressedOpacity: 1
                Accessible.name: modelData
                onTapped: view.controller.faceButton(index)

                PlainText {
                    anchors { fill: parent; margins: 7 }
                    text: face.modelData
                    font.pixelSize: 25
                    scale: face.pressed ? 1.25 : 1
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter

                    Behavior on scale {
                        NumberAnimation { duration: 80 }
                    }
                }
            }
        }
    }
    PlainText {
        anchors.centerIn: grid
        visible: view.controller.pictures.length === 0
        text: "还没有用过的表情"
        color: Colors.quietText
        font.pixelSize: 13
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 185
        height: 20

        Repeater {
            model: view.controller.pageCount

            delegate: Tappable {
                id: dot

                required property int index

                objectName: "emoticon page " + (index + 1)
                width: 14
                height: 20
                onTapped: turn.toPage(index)

                Rectangle {
                    anchors.centerIn: parent
                    width: 4.5
                    height: 4.5
                    radius: 2.25
                    color: dot.index === grid.page ? "#e6bf06" : "#948f8f"
                }
            }
        }
    }
    Rectangle {
        y: 210
        width: parent.width
        height: 30
        color: "#e8e8e8"

        Row {
            EmoticonPadKey {
                width: view.width / 4
                objectName: "recent emoticons"
                glyph: "history"
                chosen: view.controller.numb === 0
                onTapped: view.choose(0)
            }
            Repeater {
                model: view.controller.tabs

                delegate: EmoticonPadKey {
                    required property string modelData
                    required property int index

                    width: view.width / 4
                    objectName: "emoticon set " + (index + 1)
                    picture: modelData
                    chosen: view.controller.numb === index + 1
                    onTapped: view.choose(index + 1)
                }
            }
            EmoticonPadKey {
                width: view.width / 4
                objectName: "delete"
                glyph: "backspace"
                onTapped: view.controller.backFace()
            }
        }
    }
}

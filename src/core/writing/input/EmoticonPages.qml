pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// The pages of an emoticon pad, side by side.
Flickable {
    id: pages

    required property EmoticonPad pad
    readonly property int page: Math.floor(Math.abs(contentX) / width)

    function turnTo(page: int) {
        turn.to = Math.max(0, Math.min(page, pad.pageCount - 1)) * width;
        turn.restart();
    }
    function rewind() {
        turn.stop();
        contentX = 0;
    }

    contentWidth: pad.pageCount * width
    contentHeight: height
    clip: true
    flickableDirection: Flickable.HorizontalFlick
    boundsBehavior: Flickable.DragOverBounds
    onFlickStarted: {
        const forward = horizontalVelocity > 0;
        cancelFlick();
        turnTo(forward ? Math.ceil(contentX / width) : Math.floor(contentX / width));
    }
    onMovementEnded: if (!turn.running) turnTo(Math.round(contentX / width))

    NumberAnimation { id: turn; target: pages; property: "contentX"; duration: 250; easing.type: Easing.OutCubic }

    Repeater {
        model: pages.pad.pictures

        delegate: PlainText {
            id: face

            required property string modelData
            required property int index
            readonly property rect frame: pages.pad.frameOf(index)

            x: frame.x
            y: frame.y
            width: frame.width
            height: frame.height
            text: modelData
            font.pixelSize: frame.width - 5
            scale: touch.pressed && !touch.preventStealing ? 1.25 : 1
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter

            Behavior on scale {
                NumberAnimation { duration: 80 }
            }
            Tappable {
                id: touch

                anchors { fill: parent; margins: -6 }
                Accessible.name: pages.pad.nameAt(face.index)
                onTapped: pages.pad.choose(face.index)
                onPressAndHold: mouse => {
                    mouse.accepted = preventStealing = pages.pad.style.tips;
                    if (preventStealing) pages.pad.hold(face.index);
                }
                onPositionChanged: mouse => {
                    if (preventStealing) pages.pad.hold(pages.pad.placeAt(mapToItem(pages.contentItem, mouse.x, mouse.y)));
                }
                onReleased: {
                    preventStealing = false;
                    pages.pad.letGo();
                }
                onCanceled: {
                    preventStealing = false;
                    pages.pad.hold(-1);
                }
            }
        }
    }
    Repeater {
        model: pages.pad.style.deleteKey.width > 0 ? pages.pad.pageCount : 0

        delegate: Tappable {
            required property int index
            readonly property rect frame: pages.pad.style.deleteKey

            objectName: "delete"
            x: index * pages.width + frame.x
            y: frame.y
            width: frame.width
            height: frame.height
            onTapped: pages.pad.pressDelete()

            Icon { anchors.centerIn: parent; glyph: "backspace"; size: 24; color: Colors.quietText }
        }
    }
}

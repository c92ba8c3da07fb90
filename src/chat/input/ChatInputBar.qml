import QtQuick
import News.Kit
import News.Chat

// The input bar at the foot of this item, on its panels. What lies under the rest of the item stays usable.
Item {
    id: view

    required property NobSWEmoticonsKeyboard bar
    readonly property real barTop: strip.y
    property real roomBelow: bar.roomBelow
    property real barHeight: bar.barHeight
    // A panel stays in sight while it slides away.
    property int lastPanel: NobSWEmoticonsKeyboard.None
    readonly property int panel: bar.panel

    onPanelChanged: if (panel !== NobSWEmoticonsKeyboard.None) lastPanel = panel

    Behavior on roomBelow {
        NumberAnimation { id: sliding; duration: 250; easing.type: Easing.OutCubic }
    }
    Behavior on barHeight {
        NumberAnimation { duration: view.bar.growingTime }
    }

    // No press falls through, and no drag that begins here swipes the screen away.
    MouseArea {
        y: strip.y
        width: view.width
        height: view.height - y
        preventStealing: true
        onWheel: wheel => wheel.accepted = true
    }
    NobSWEmoticonsAccessoryView {
        id: strip

        y: view.height - view.roomBelow - height
        width: view.width
        height: view.barHeight
        bar: view.bar

        // On the bar, so that the tip of a held emoticon covers it.
        Hairline { y: strip.height - 1; visible: panels.visible; color: Colors.edge }
    }
    Item {
        id: panels

        y: view.height - view.roomBelow
        width: view.width
        height: view.roomBelow
        visible: view.panel !== NobSWEmoticonsKeyboard.None || sliding.running
        Foot.bar: true

        // The emoticons are drawn when they are first asked for.
        ViewHost {
            width: parent.width
            height: 216
            visible: view.lastPanel === NobSWEmoticonsKeyboard.Emoticons
            controller: view.lastPanel === NobSWEmoticonsKeyboard.None ? null : view.bar.emoticonsPad
        }
        NobSWEmoticonsExpand {
            anchors.fill: parent
            visible: view.lastPanel === NobSWEmoticonsKeyboard.Expansion
            onSelectPhoto: view.bar.selectPhoto()
            onTakePhoto: view.bar.takePhoto()
        }
    }
}

import QtQuick
import News.Kit
import News.Chat

// The bar proper: the record switch, the field or the bar that is held, the emoticons and the expansion.
Rectangle {
    id: strip

    required property NobSWEmoticonsKeyboard bar

    objectName: "input bar"
    color: Colors.bar
    Foot.bar: true

    Hairline { thickness: 0.5; color: Colors.outline }
    AccessoryButton {
        objectName: "voice"
        x: 8
        picture: strip.bar.recordMode ? "keyboard_accesstory_keyboard_icon" : "xx_btn_yy"
        onTapped: strip.bar.onRecordSwitch()
    }
    Rectangle {
        x: 50
        y: 8
        width: 190
        height: strip.height - 15
        visible: !strip.bar.recordMode
        radius: 5
        color: "white"
        border.color: strip.bar.textView.editing ? "#a9c3e6" : Colors.outline

        ViewHost { width: parent.width; height: strip.bar.textView.height; controller: strip.bar.textView }
    }
    Tappable {
        id: hold

        property point pressedAt

        Accessible.name: "按住说话"
        x: 50
        y: 8
        width: 190
        height: 35
        visible: strip.bar.recordMode
        radius: 5
        color: Colors.blank
        pressedColor: Colors.strongLine
        preventStealing: true
        onPressed: mouse => {
            pressedAt = mapToItem(null, mouse.x, mouse.y);
            strip.bar.recordBar.press();
        }
        onPositionChanged: mouse => {
            const now = mapToItem(null, mouse.x, mouse.y);
            strip.bar.recordBar.moveBy(now.x - pressedAt.x, now.y - pressedAt.y);
        }
        onReleased: strip.bar.recordBar.release()
        onCanceled: strip.bar.recordBar.takeAway()

        Rectangle { anchors.fill: parent; radius: hold.radius; color: "transparent"; border.color: Colors.outline }
        PlainText { anchors.centerIn: parent; text: "按住说话"; color: "black"; font.pixelSize: 15 }
    }
    AccessoryButton {
        objectName: "emoticons"
        x: 242
        picture: strip.bar.offersKeyboard ? "keyboard_accesstory_keyboard_icon" : "keyboard_accesstory_emotion_icon"
        onTapped: strip.bar.switchKeyboard()
    }
    AccessoryButton {
        objectName: "expand"
        x: 280
        picture: "xx_btn_gd"
        onTapped: strip.bar.onExpand()
    }
}

import QtQuick
import News.Kit
import News.Core

// Where a comment of the square is typed: a field on a line, and the emoticon button.
Rectangle {
    id: strip

    required property GrowingField field
    property bool padShown
    property bool sendShown

    signal switched
    signal sent

    height: field.height + 20
    color: Colors.bar

    // A drag that begins here swipes no screen away.
    MouseArea { anchors.fill: parent; preventStealing: true }
    Hairline { color: Colors.edge }
    ViewHost { x: 5; y: 10; width: 270; height: strip.field.height; controller: strip.field }
    Hairline {
        x: 8
        y: strip.height - 9
        width: 262
        color: strip.field.editing ? Colors.link : Colors.outline
    }
    Tappable {
        objectName: "emoticons"
        x: strip.width - width
        y: strip.height - height
        width: 45
        height: 50
        visible: !strip.sendShown
        onTapped: strip.switched()

        NamedPicture {
            anchors.centerIn: parent
            width: 27
            height: 27
            name: strip.padShown ? "keyboard_accesstory_keyboard_icon" : "keyboard_accesstory_emotion_icon"
        }
    }
    Tappable {
        Accessible.name: "发送"
        x: strip.width - width
        y: strip.height - 42
        width: 48
        height: 35
        visible: strip.sendShown
        radius: 4
        color: Colors.blank
        pressedColor: Colors.outline
        onTapped: strip.sent()

        PlainText {
            anchors.centerIn: parent
            text: "发送"
            color: "#343434"
            font { pixelSize: 14; bold: true }
        }
    }
}

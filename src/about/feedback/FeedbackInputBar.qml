import QtQuick
import News.Kit
import News.Core
import News.About

// The face of the feedback bar: as high as its field needs.
Rectangle {
    id: bar

    required property ZVMessageInputView input
    readonly property GrowingField field: input.messageInputTextView
    // Beyond the height that it has with one line.
    readonly property real growth: field.height - field.style.leastHeight

    objectName: "feedback bar"
    height: field.height + 9
    color: Colors.bar
    Foot.bar: true

    Hairline { thickness: 0.5; color: Colors.outline }
    Rectangle {
        x: 7
        y: 5
        width: bar.width - 53
        height: bar.field.height
        radius: 6
        color: "white"
        border.color: "#cccccc"

        ViewHost { anchors.fill: parent; controller: bar.field }
    }
    PictureButton {
        objectName: "send"
        x: bar.width - 43
        y: 5
        width: 38
        height: 36
        name: "ZVFB_inputtextrevocation"
        size: 28
        enabled: !bar.input.sending
        onTapped: bar.input.messageStyleButtonClicked()
    }
}

import QtQuick

// A label with a white line under its text.
Text {
    id: label

    font.pixelSize: 17
    textFormat: Text.PlainText
    verticalAlignment: Text.AlignVCenter

    Rectangle {
        z: -1
        x: (label.width - width) / 2
        y: (label.height + label.contentHeight) / 2 - height / 2
        width: Math.min(label.contentWidth, label.width)
        height: 1
        color: "#ffffff"
    }
}

import QtQuick
import News.Kit

// A label with a white line under its text.
PlainText {
    id: label

    font.pixelSize: 17
    color: "black"
    verticalAlignment: Text.AlignVCenter

    Hairline {
        z: -1
        x: (label.width - width) / 2
        y: (label.height + label.contentHeight) / 2 - height / 2
        width: Math.min(label.contentWidth, label.width)
        color: "white"
    }
}

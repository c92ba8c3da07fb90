import QtQuick
import News.Core

// A picture of the bottom bar, with room for a finger round it.
PictureButton {
    // Where the picture begins.
    required property real at

    x: at - (width - size) / 2
    width: 39
    height: 45
    size: 25
    onDoubleClicked: {} // is one tap
}

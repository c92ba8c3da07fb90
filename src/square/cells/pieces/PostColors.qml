pragma Singleton

import QtQuick

// The colours of a post.
QtObject {
    readonly property color name: "#576b95"
    readonly property color action: "#54688d" // praisers, the source app, "删除"
    readonly property color allContent: "#56688d"
    readonly property color time: "#808080"
    readonly property color label: "#aaaaaa"
    readonly property color band: "#ebebeb"
    readonly property color pressedBand: "#dcdcdc"
    readonly property color replyArea: "#edeeee"
    readonly property color line: "#dfdfdf"
    readonly property color popUp: "#414141"
    readonly property color popUpButton: "#525252"
}

import QtQuick

// A speech bubble whose tail points at the avatar: blue on the right, pale grey on the left. A group's welcome
// is a plate without a tail.
Item {
    id: shape

    required property rect frame
    required property bool standsRight
    required property bool isWelcome
    property bool pressed: false
    readonly property real tail: isWelcome ? 0 : 6
    readonly property color ground: isWelcome ? "#8f959e" : standsRight ? "#b3d9ff" : "#fcfcfd"
    readonly property color color: pressed ? Qt.darker(ground, 1.1) : ground

    x: frame.x
    y: frame.y
    width: frame.width
    height: frame.height

    Rectangle {
        x: shape.standsRight ? shape.width - 12 : 2
        y: Math.min(15, shape.height / 2) - 5
        width: 10
        height: 10
        rotation: 45
        antialiasing: true
        color: shape.color
        visible: !shape.isWelcome
    }
    Rectangle {
        x: shape.standsRight ? 0 : shape.tail
        width: shape.width - shape.tail
        height: shape.height
        radius: 6
        color: shape.color
    }
}

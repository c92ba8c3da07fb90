import QtQuick

// Whatever can be tapped; what it shows stands in it. Under the finger it fades, or, when it has a pressedColor,
// its ground takes that. Say what it is with Accessible.name. With a handler onPressAndHold it knows a long press,
// which is then no tap.
MouseArea {
    id: area

    property color color: "transparent"
    property color pressedColor: color
    property alias radius: ground.radius
    // 1 for an item that shows by other means that it is pressed.
    property real pressedOpacity: 0.5

    signal tapped

    opacity: pressed && Qt.colorEqual(pressedColor, color) ? pressedOpacity : 1
    pressAndHoldInterval: 500
    Accessible.role: Accessible.Button
    Accessible.name: objectName
    Accessible.onPressAction: if (enabled) tapped()
    onClicked: tapped()

    Rectangle {
        id: ground

        anchors.fill: parent
        color: area.pressed ? area.pressedColor : area.color
    }
}

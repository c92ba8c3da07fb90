import QtQuick
import News.Kit
import News.Core

// Shows whether a setting is on. A tap only tells its owner.
Tappable {
    id: control

    required property bool on

    width: 51
    height: 31
    radius: height / 2
    color: on ? Theme.color : Colors.outline
    pressedOpacity: 1
    Accessible.role: Accessible.CheckBox
    Accessible.checked: on

    Rectangle {
        x: control.on ? control.width - width - y : y
        y: 2
        width: height
        height: control.height - 2 * y
        radius: height / 2
        color: "white"

        Behavior on x {
            NumberAnimation { duration: 150; easing.type: Easing.OutCubic }
        }
    }
}

import QtQuick
import QtQuick.Controls.Basic

// Whatever can be tapped on a form. Tab reaches it, Return and the space bar use it.
AbstractButton {
    id: control

    function use() {
        if (enabled) clicked();
    }

    focusPolicy: Qt.TabFocus
    Keys.onReturnPressed: use()
    Keys.onEnterPressed: use()

    Rectangle {
        anchors { fill: parent; margins: -3 }
        z: 1
        radius: 8
        color: "transparent"
        border { width: 2; color: Qt.alpha(control.palette.highlight, 0.55) }
        visible: control.visualFocus
    }
}

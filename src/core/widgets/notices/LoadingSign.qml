import QtQuick
import QtQuick.Controls.Basic
import News.Kit

// Says that a page is on its way, and keeps taps from what it lies over. The screen's bar stays usable.
MouseArea {
    id: sign

    property alias text: label.text
    property bool shown: false
    // In milliseconds; what comes sooner is never announced.
    property int patience: 0

    visible: shown
    onShownChanged: shown ? appearing.restart() : appearing.stop()
    Component.onCompleted: if (shown) appearing.restart()

    SequentialAnimation {
        id: appearing

        PropertyAction { target: box; property: "opacity"; value: 0 }
        PauseAnimation { duration: sign.patience }
        NumberAnimation { target: box; property: "opacity"; to: 1; duration: 150 }
    }
    Rectangle {
        id: box

        anchors { centerIn: parent; verticalCenterOffset: -25 }
        width: Math.max(132, label.width + 24)
        height: 108
        radius: 10
        color: Colors.toast
        opacity: 0

        // Most pages are there before the wheel is needed.
        Loader {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 20
            width: 37
            height: 37
            active: sign.visible && box.opacity > 0
            sourceComponent: BusyIndicator { palette.dark: "white" }
        }
        PlainText {
            id: label

            anchors.horizontalCenter: parent.horizontalCenter
            y: 70
            color: "white"
            font.pixelSize: 14
        }
    }
}

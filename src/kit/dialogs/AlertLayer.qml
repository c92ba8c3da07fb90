import QtQuick
import News.Kit

// Shows the newest open alert over everything else.
Item {
    id: carrier

    required property AlertCenter alerts
    readonly property Alert current: alerts.current

    objectName: "alerts"

    Rectangle {
        anchors.fill: parent
        color: Colors.veil
        opacity: carrier.current ? 1 : 0
        visible: carrier.current !== null || opacity > 0 // from the first frame, so that no tap falls through

        Behavior on opacity {
            NumberAnimation { duration: 150 }
        }
        MouseArea {
            anchors.fill: parent
            enabled: carrier.current !== null
            onWheel: wheel => wheel.accepted = true
        }
    }
    AlertBox {
        anchors.centerIn: parent
        visible: carrier.current !== null && !carrier.current.sheet
        alert: carrier.current
    }
    ActionSheet {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 8 }
        visible: carrier.current !== null && carrier.current.sheet
        alert: carrier.current
    }
}

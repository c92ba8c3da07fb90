pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

Item {
    id: view

    required property DrawerController controller
    // In whole pixels of the device: beside half a one, a line of the ground shines through.
    readonly property real leftWidth: Math.round(controller.leftWidth * Screen.devicePixelRatio) / Screen.devicePixelRatio

    clip: true
    Foot.keptFree: controller.open || center.x > 0

    ViewHost {
        width: view.leftWidth
        height: parent.height
        visible: center.x > 0
        controller: view.controller.left
    }
    Item {
        id: center

        width: parent.width
        height: parent.height
        x: view.controller.open ? view.leftWidth : 0

        Behavior on x {
            enabled: !closing.active
            NumberAnimation { duration: 250; easing.type: Easing.OutCubic }
        }
        Rectangle {
            // The centre's shadow falls on the drawer.
            anchors.right: parent.left
            width: 6
            height: parent.height
            gradient: Gradient {
                orientation: Gradient.Horizontal
                GradientStop { position: 0; color: "transparent" }
                GradientStop { position: 1; color: "#40000000" }
            }
        }
        ViewHost {
            anchors.fill: parent
            enabled: !view.controller.open // or the keys would go on to a field that has moved out of the window
            controller: view.controller.center
        }
        MouseArea {
            width: parent.width - view.leftWidth // what is left of it in the window
            height: parent.height
            enabled: view.controller.open
            visible: enabled
            objectName: "closeDrawer"
            onClicked: view.controller.close()

            DragHandler {
                id: closing

                target: center
                yAxis.enabled: false
                xAxis { minimum: 0; maximum: view.leftWidth }
                onActiveChanged: {
                    if (active) return;
                    if (center.x < view.leftWidth * 0.7) view.controller.close();
                    center.x = Qt.binding(() => view.controller.open ? view.leftWidth : 0);
                }
            }
        }
    }
    ChildLayer {
        screens: view.controller.children
    }
}

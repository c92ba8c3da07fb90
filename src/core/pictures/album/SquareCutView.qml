import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property SquareCutScreen controller
    readonly property rect opening: controller.opening

    objectName: "square cut"
    color: "black"

    PixelView {
        anchors.fill: parent
        picture: view.controller.picture
        place: view.controller.place
    }
    Rectangle { width: parent.width; height: view.opening.top; color: Colors.shade }
    Rectangle { y: view.opening.bottom; width: parent.width; height: parent.height - y; color: Colors.shade }
    Rectangle {
        y: view.opening.y
        width: view.opening.width
        height: view.opening.height
        color: "transparent"
        border.color: "white"
    }
    PlainText {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 32
        text: "移动和缩放"
        color: "white"
        font.pixelSize: 17
    }
    PinchArea {
        anchors.fill: parent
        onPinchUpdated: pinch => view.controller.zoomBy(pinch.scale / pinch.previousScale, pinch.center)

        MouseArea {
            property point last

            anchors.fill: parent
            preventStealing: true
            onPressed: mouse => last = Qt.point(mouse.x, mouse.y)
            onPositionChanged: mouse => {
                view.controller.moveBy(mouse.x - last.x, mouse.y - last.y);
                last = Qt.point(mouse.x, mouse.y);
            }
            // A mouse has no two fingers.
            onWheel: wheel => view.controller.zoomBy(Math.pow(1.15, wheel.angleDelta.y / 120),
                                                     Qt.point(wheel.x, wheel.y))
        }
    }
    LoadingSign {
        anchors.fill: parent
        text: "加载中"
        shown: !view.controller.ready
        patience: 200
    }
    Rectangle {
        anchors.bottom: parent.bottom
        width: parent.width
        height: 64
        color: Colors.toast

        Tappable {
            width: 80
            height: parent.height
            Accessible.name: "取消"
            onTapped: view.controller.cancel()

            PlainText { anchors.centerIn: parent; text: "取消"; color: "white"; font.pixelSize: 18 }
        }
        Tappable {
            anchors.right: parent.right
            width: 80
            height: parent.height
            visible: view.controller.ready
            Accessible.name: "选取"
            onTapped: view.controller.choose()

            PlainText { anchors.centerIn: parent; text: "选取"; color: "white"; font.pixelSize: 18 }
        }
    }
}

import QtQuick
import News.Kit
import News.Chat

// Moves a presented view and its mask to where each step of its entrance or exit leads.
Item {
    id: view

    required property ViewInfo controller

    Component.onCompleted: step.start()

    Connections {
        target: view.controller

        function onStepped() { step.restart(); }
    }
    ParallelAnimation {
        id: step

        readonly property int time: view.controller.duration

        NumberAnimation { target: mask; property: "opacity"; to: view.controller.maskAlpha; duration: step.time }
        NumberAnimation { target: size; property: "xScale"; to: view.controller.viewScale.width; duration: step.time }
        NumberAnimation { target: size; property: "yScale"; to: view.controller.viewScale.height; duration: step.time }
    }
    Rectangle { id: mask; anchors.fill: parent; color: "black"; opacity: 0 }
    MouseArea {
        objectName: "mask"
        anchors.fill: parent
        onClicked: view.controller.maskViewTouch()
    }
    ViewHost {
        id: place

        x: view.controller.displayRect.x
        y: view.controller.displayRect.y
        width: view.controller.displayRect.width
        height: view.controller.displayRect.height
        controller: view.controller.displayView
        transform: Scale { id: size; origin { x: place.width / 2; y: place.height / 2 } xScale: 0.007; yScale: 0.007 }
    }
}

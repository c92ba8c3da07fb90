import QtQuick
import News.Kit

Item {
    id: view

    required property HandOverSheet controller
    // From 0 to 1 while the sheet comes up.
    property real risen: 0

    function slide() {
        motion.to = controller.open ? 1 : 0;
        motion.restart();
    }

    Component.onCompleted: box.setSource(controller.editable ? "HandOverEditor.qml" : "HandOverCard.qml",
                                         { sheet: controller })

    Connections {
        target: view.controller

        function onOpenChanged() { view.slide(); }
    }
    NumberAnimation {
        id: motion

        target: view
        property: "risen"
        duration: 250
        easing.type: Easing.OutCubic
        onFinished: view.controller.slideEnded()
    }
    Rectangle {
        anchors.fill: parent
        color: Colors.veil
        opacity: view.risen
    }
    // Read and made between frames, for all at once it would hold the window up. It rises when it is whole.
    Loader {
        id: box

        x: 8
        y: view.height - view.risen * (height + 8)
        width: view.width - 16
        asynchronous: true
        onLoaded: view.slide()
    }
    // The second half of a double click must not press what passes by.
    MouseArea {
        objectName: "slide"
        anchors.fill: parent
        visible: box.status === Loader.Loading || motion.running
    }
}

import QtQuick
import News.Sharing

Item {
    id: view

    required property SShareAppView controller

    function slide() {
        motion.to = controller.up ? 0 : face.height;
        motion.restart();
    }

    Component.onCompleted: slide()

    Connections {
        target: view.controller

        function onUpChanged() { view.slide(); }
    }
    NumberAnimation {
        id: motion

        target: face
        property: "y"
        duration: 300
        easing.type: Easing.InOutQuad
        onFinished: view.controller.slideEnded()
    }
    TargetSheetFace {
        id: face

        y: height
        sheet: view.controller

        HyperlinkView {
            x: face.width - width - 10
            y: 8
            width: 200
            height: 19
            link: view.controller.topHyperlink
            textColor: "black"
            textFont.pixelSize: 17
        }
    }
    // The second half of a double click must not press what passes by.
    MouseArea {
        objectName: "slide"
        anchors.fill: parent
        visible: motion.running
    }
}

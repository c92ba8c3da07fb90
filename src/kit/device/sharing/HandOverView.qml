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

    Component.onCompleted: slide()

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
    Rectangle {
        x: 8
        y: view.height - view.risen * (height + 8)
        width: view.width - 16
        height: column.height
        radius: 12
        color: Colors.bar

        Column {
            id: column

            width: parent.width
            topPadding: 16

            PlainText {
                anchors.horizontalCenter: parent.horizontalCenter
                text: view.controller.title
                color: "black"
                font { pixelSize: 17; bold: true }
            }
            PlainText {
                width: parent.width
                padding: 12
                topPadding: 6
                text: view.controller.notice
                color: Colors.quietText
                font.pixelSize: 12
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
            // Only the look that is needed is read and made.
            Loader {
                x: 12
                width: parent.width - 24
                Component.onCompleted: setSource(view.controller.editable ? "HandOverEditor.qml" : "HandOverCard.qml",
                                                 { sheet: view.controller })
            }
            Item { width: 1; height: 14 }
            Hairline { thickness: 0.5; color: Colors.strongLine }
            Row {
                SheetButton {
                    width: column.width / 2
                    text: "取消"
                    onTapped: view.controller.cancel()
                }
                SheetButton {
                    width: column.width / 2
                    text: "复制"
                    font.bold: true
                    onTapped: view.controller.copy()

                    Hairline { vertical: true; thickness: 0.5; color: Colors.strongLine }
                }
            }
        }
    }
    // The second half of a double click must not press what passes by.
    MouseArea {
        objectName: "slide"
        anchors.fill: parent
        visible: motion.running
    }
}

import QtQuick
import News.Kit
import News.Core

// Back and forward through the pages that were seen, and done when there is somebody to tell.
Rectangle {
    id: bar

    required property WebPage page
    property bool closable: false

    signal back
    signal forward
    signal done

    width: 320
    height: 44
    color: "#f7f8f9"

    Rectangle { width: parent.width; height: 1; color: "#e2e5e8" }
    Row {
        x: 8
        spacing: 16

        BarButton {
            objectName: "page back"
            glyph: "arrow_back_ios_new"
            color: Theme.color
            enabled: bar.page.canGoBack
            onTapped: bar.back()
        }
        BarButton {
            objectName: "page forward"
            glyph: "arrow_forward_ios"
            color: Theme.color
            enabled: bar.page.canGoForward
            onTapped: bar.forward()
        }
    }
    Text {
        anchors { right: parent.right; rightMargin: 16; verticalCenter: parent.verticalCenter }
        visible: bar.closable
        text: "完成"
        color: Theme.color
        font { pixelSize: 16; bold: true }
        opacity: touch.pressed ? 0.5 : 1

        MouseArea {
            id: touch

            anchors { fill: parent; margins: -12 }
            onClicked: bar.done()
        }
    }
}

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
    color: Colors.lightGround
    Foot.bar: true

    Hairline { color: Colors.edge }
    Row {
        x: 8
        spacing: 16

        BarButton {
            objectName: "page back"
            glyph: "arrow_back_ios_new"
            ink: Theme.color
            enabled: bar.page.canGoBack
            onTapped: bar.back()
        }
        BarButton {
            objectName: "page forward"
            glyph: "arrow_forward_ios"
            ink: Theme.color
            enabled: bar.page.canGoForward
            onTapped: bar.forward()
        }
    }
    Tappable {
        anchors { right: parent.right; rightMargin: 4 }
        width: label.width + 24
        height: parent.height
        visible: bar.closable
        Accessible.name: label.text
        onTapped: bar.done()

        PlainText {
            id: label

            x: 12
            anchors.verticalCenter: parent.verticalCenter
            text: "完成"
            color: Theme.color
            font { pixelSize: 16; bold: true }
        }
    }
}

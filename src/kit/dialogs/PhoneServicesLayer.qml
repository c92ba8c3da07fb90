import QtQuick
import News.Kit

// What the phone itself lays over the screens: banners at the top, a view in the keyboard's place at the bottom.
Item {
    id: services

    ViewHost {
        id: inputView

        width: services.width
        height: Keyboard.inputView ? Keyboard.inputView.frame.height : 0
        y: services.height - (Keyboard.shown ? height : 0)
        visible: y < services.height
        controller: Keyboard.inputView

        Behavior on y {
            NumberAnimation { duration: 250 }
        }
    }
    Rectangle {
        id: banner

        objectName: "banner"
        width: services.width
        height: 64
        y: Banner.shown ? 0 : -height
        visible: y > -height
        color: "#222629"

        Behavior on y {
            NumberAnimation { duration: 250; easing.type: Easing.OutCubic }
        }
        MouseArea { anchors.fill: parent }
        Icon {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            size: 32
            glyph: Banner.glyph
            color: Banner.color
        }
        Column {
            x: 56
            width: parent.width - x - 12
            anchors.verticalCenter: parent.verticalCenter
            spacing: 2

            PlainText {
                width: parent.width
                text: Banner.text
                color: "white"
                font { pixelSize: 14; bold: true }
                maximumLineCount: 1
                elide: Text.ElideRight
            }
            PlainText {
                width: parent.width
                visible: text !== ""
                text: Banner.detail
                color: "#d8dcdf"
                font.pixelSize: 12
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
            }
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// Draws a screen's navigation bar, status bar included.
Rectangle {
    id: bar

    required property CustomNav nav

    width: 320
    height: 64
    color: nav.color

    // What lies under the bar takes no taps through it.
    MouseArea {
        anchors.fill: parent
    }
    Repeater {
        model: bar.nav.parts

        delegate: Tappable {
            id: place

            required property NavPart modelData

            x: modelData.frame.x
            y: modelData.frame.y
            width: modelData.frame.width
            height: modelData.frame.height
            visible: !modelData.hidden
            objectName: modelData.name
            Accessible.role: modelData.button ? Accessible.Button : Accessible.StaticText
            Accessible.name: modelData.button ? modelData.name : modelData.text
            enabled: modelData.button
            onTapped: modelData.press()

            PlainText {
                anchors.fill: parent
                text: place.modelData.text
                color: "white"
                font { pixelSize: place.modelData.button ? 14 : 19; bold: !place.modelData.button }
                fontSizeMode: place.modelData.button ? Text.HorizontalFit : Text.FixedSize
                minimumPixelSize: 10
                elide: Text.ElideRight
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
            NamedPicture {
                x: place.modelData.pictureFrame.x
                y: place.modelData.pictureFrame.y
                width: place.modelData.pictureFrame.width
                height: place.modelData.pictureFrame.height
                visible: name !== ""
                name: place.modelData.picture

                NamedPicture {
                    x: parent.width - 10
                    y: -1
                    width: 10
                    height: 10
                    visible: place.modelData.dotted
                    name: "NewsDetail-dot"
                }
            }
        }
    }
}

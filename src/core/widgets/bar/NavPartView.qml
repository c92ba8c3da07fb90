import QtQuick
import News.Kit
import News.Core

// One part of a navigation bar. A title's smaller words and its arrow follow its text, and are centred with it.
Tappable {
    id: place

    required property NavPart part
    required property color ink
    readonly property color shownInk: part.enabled ? ink : Qt.alpha(ink, 0.4)
    readonly property real arrowWidth: part.title && part.picture !== "" ? 24 : 0
    readonly property real tailWidth: detail.implicitWidth + arrowWidth
    readonly property real wordsEnd: (words.width + words.contentWidth) / 2

    x: part.frame.x
    y: part.frame.y
    width: part.frame.width
    height: part.frame.height
    visible: !part.hidden
    enabled: part.button && part.enabled
    objectName: part.name
    Accessible.role: part.button ? Accessible.Button : Accessible.StaticText
    Accessible.name: part.title ? part.text : part.name
    onTapped: part.press()

    // On a title a double click counts once: it opens the menu, and does not close it again.
    Connections {
        target: place.part.title ? place : null

        function onDoubleClicked(mouse: var) { mouse.accepted = true; }
    }
    PlainText {
        id: words

        width: place.width - place.tailWidth
        height: place.height
        text: place.part.text
        color: place.shownInk
        font { pixelSize: place.part.title ? 19 : 14; bold: place.part.title }
        fontSizeMode: place.part.title ? Text.FixedSize : Text.HorizontalFit
        minimumPixelSize: 10
        maximumLineCount: 1
        elide: Text.ElideRight
        horizontalAlignment: place.part.leftAligned ? Text.AlignLeft : Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
    PlainText {
        id: detail

        x: place.wordsEnd
        anchors.baseline: words.baseline
        text: place.part.detail
        color: place.shownInk
        font.pixelSize: 17
    }
    NamedPicture {
        readonly property color own: name === "" ? "white" : Pictures.color(name)

        x: place.part.title ? detail.x + detail.implicitWidth : place.part.pictureFrame.x
        y: place.part.pictureFrame.y
        width: place.part.title ? place.arrowWidth : place.part.pictureFrame.width
        height: place.part.pictureFrame.height
        visible: name !== ""
        name: place.part.picture
        color: Qt.colorEqual(own, "white") ? place.shownInk : own

        NamedPicture {
            x: parent.width - 10
            y: -1
            width: 10
            height: 10
            visible: place.part.dotted
            name: "NewsDetail-dot"
        }
    }
}

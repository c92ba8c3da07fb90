import QtQuick
import News.Core

// Shows a measured rich text; a tap on a link opens it in the app's browser.
Text {
    required property richText content

    width: content.width
    height: content.height
    text: content.markup
    textFormat: Text.StyledText
    wrapMode: Text.WrapAnywhere
    font.pixelSize: content.pixelSize
    color: "#636363"
    linkColor: "#428ad1"
    onLinkActivated: link => content.open(link)
}

import QtQuick

// A label as high as its text, which starts at the top edge whatever its length.
Text {
    font.pixelSize: 17
    height: contentHeight
    textFormat: Text.PlainText
    verticalAlignment: Text.AlignTop
    wrapMode: Text.Wrap
}

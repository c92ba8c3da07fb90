import QtQuick
import News.Kit

// A label as high as its text, which starts at the top edge whatever its length.
PlainText {
    font.pixelSize: 17
    height: contentHeight
    color: "black"
    verticalAlignment: Text.AlignTop
    wrapMode: Text.Wrap
}

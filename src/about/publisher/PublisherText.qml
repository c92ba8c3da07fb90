import QtQuick
import News.Kit

// Words on the publisher's pages, broken as they are measured.
PlainText {
    color: "black"
    font.pixelSize: 13
    wrapMode: Text.WrapAnywhere
    horizontalAlignment: Text.AlignLeft
    verticalAlignment: Text.AlignVCenter
}

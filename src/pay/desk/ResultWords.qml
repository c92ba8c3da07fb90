import QtQuick
import News.Kit

// The small print below a payment's outcome.
PlainText {
    height: 40
    color: "black"
    font.pixelSize: 13
    wrapMode: Text.Wrap
    elide: Text.ElideRight
    verticalAlignment: Text.AlignVCenter
}

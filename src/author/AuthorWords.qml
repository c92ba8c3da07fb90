import QtQuick
import News.Kit

// One line in the author's header, however much the author wrote.
PlainText {
    font.pixelSize: 13
    horizontalAlignment: Text.AlignLeft
    verticalAlignment: Text.AlignVCenter
    maximumLineCount: 1
    elide: Text.ElideRight
}

import QtQuick
import News.Kit

// A stranger's words in one line from the left, cut to their room.
PlainText {
    height: 20
    maximumLineCount: 1
    elide: Text.ElideRight
    horizontalAlignment: Text.AlignLeft
    verticalAlignment: Text.AlignVCenter
}

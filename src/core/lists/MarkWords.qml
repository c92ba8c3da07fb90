import QtQuick
import News.Kit

// A few words in the small line below a news title.
PlainText {
    height: 14
    visible: text !== ""
    verticalAlignment: Text.AlignVCenter
    font.pixelSize: 11
    color: Colors.quietText
}

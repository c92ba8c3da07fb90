import QtQuick
import News.Kit

// The strip above a block that follows the article.
Rectangle {
    property alias text: words.text

    height: 25
    color: "#e9e9e9"

    PlainText {
        id: words

        x: 10
        height: parent.height
        font.pixelSize: 13
        color: Colors.faintText
        verticalAlignment: Text.AlignVCenter
    }
}

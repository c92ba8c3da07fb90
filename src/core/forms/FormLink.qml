import QtQuick
import News.Kit
import News.Core

// A few words that lead somewhere.
FormControl {
    id: link

    property color color: Colors.link
    property int alignment: Text.AlignLeft

    width: implicitContentWidth
    height: 24

    contentItem: PlainText {
        text: link.text
        color: link.color
        opacity: link.pressed ? 0.5 : 1
        font.pixelSize: 13
        horizontalAlignment: link.alignment
        verticalAlignment: Text.AlignVCenter
    }
}

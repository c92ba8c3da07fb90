import QtQuick
import News.Kit
import News.Square

// Words in one line that can be tapped.
PostTarget {
    id: button

    property alias ink: words.color
    property alias font: words.font
    property alias alignment: words.horizontalAlignment

    PlainText {
        id: words

        width: button.width
        height: button.height
        text: button.record.text
        color: PostColors.action
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignLeft
        verticalAlignment: Text.AlignVCenter
    }
}

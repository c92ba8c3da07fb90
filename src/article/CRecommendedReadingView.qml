import QtQuick
import News.Kit
import News.Core

// A recommended article: its title on one line, and its age.
Tappable {
    id: row

    required property newsRow record
    property alias separated: separator.visible

    height: 60
    pressedColor: Colors.pressed
    Accessible.name: record.title

    PlainText {
        id: title

        x: 10
        y: 10
        width: parent.width - 20
        text: row.record.title
        font.pixelSize: 14
        color: row.record.read ? Colors.faintText : "black"
        maximumLineCount: 1
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignLeft
    }
    PlainText {
        x: title.x
        y: title.y + title.height + 8
        text: row.record.date
        font.pixelSize: 13
        color: Colors.faintText
    }
    Hairline { id: separator; y: 59 }
}

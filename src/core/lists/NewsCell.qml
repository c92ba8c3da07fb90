pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// One item in a list: title, summary and a picture beside them, or title and pictures below it.
Tappable {
    id: cell

    required property newsRow record
    property string ending
    property size pictureSize: Qt.size(86, 64)
    // The pictures below the title.
    property list<string> strip: record.wide ? [record.picture] : record.pictures
    readonly property bool stacked: strip.length > 0
    readonly property bool pictured: !stacked && (record.picture !== "" || record.sound)
    readonly property real textWidth: width - (pictured ? pictureSize.width + 34 : 24)

    signal played

    width: 320
    height: stacked ? 132 : 84
    enabled: record.takesTap
    color: "white"
    pressedColor: Colors.pressed
    objectName: "news:" + record.title
    Accessible.name: record.title

    PlainText {
        id: title

        x: 12
        y: 10
        width: cell.textWidth
        text: cell.record.title
        font.pixelSize: 15
        lineHeight: 21
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
        maximumLineCount: cell.stacked ? 1 : 2
        elide: Text.ElideRight
        color: cell.record.read ? Colors.faintText : Colors.text
    }
    PlainText {
        x: 12
        y: 35
        width: cell.textWidth
        visible: text !== ""
        text: cell.stacked || title.lineCount > 1 ? "" : cell.record.content
        font.pixelSize: 12
        maximumLineCount: 1
        elide: Text.ElideRight
        color: Colors.quietText
    }
    NewsMarks { x: 12; y: cell.height - 24; record: cell.record; ending: cell.ending }
    Picture {
        objectName: "side picture"
        x: parent.width - width - 12
        y: 10
        width: cell.pictureSize.width
        height: cell.pictureSize.height
        visible: cell.pictured
        address: cell.pictured ? cell.record.picture : ""

        PlayButton {
            anchors.centerIn: parent
            record: cell.record
            onTapped: cell.played()
        }
    }
    Repeater {
        model: cell.strip.length
        delegate: Picture {
            required property int index

            x: 12 + index * (width + 4)
            y: 35
            width: Math.floor((cell.width - 20) / Math.max(cell.strip.length, 1)) - 4
            height: 66
            address: cell.strip[index] ?? ""
        }
    }
    Hairline { x: 12; y: parent.height - 1; width: parent.width - 24 }
}

import QtQuick
import News.Kit
import News.Core

// The small line below a news title: pinned, how old, what kind, how many comments, what it costs.
Row {
    id: marks

    required property newsRow record
    property bool showsKind: true
    property string ending // further words at the end

    height: 14
    spacing: 8

    component Words: PlainText {
        height: 14
        visible: text !== ""
        verticalAlignment: Text.AlignVCenter
        font.pixelSize: 11
        color: Colors.quietText
    }
    component Sign: Icon {
        height: 14
        size: 13
        visible: glyph !== ""
        color: Colors.quietText
    }

    Rectangle {
        width: 28
        height: 14
        radius: 2
        color: "transparent"
        border { width: 1; color: label.color }
        visible: marks.record.onTop || marks.record.advertisement

        Words {
            id: label

            anchors.centerIn: parent
            text: marks.record.advertisement ? "推广" : "置顶"
            color: marks.record.advertisement ? Colors.quietText : Theme.selectedPart
            font.pixelSize: 10
        }
    }
    Words { text: marks.record.date }
    Sign {
        glyph: marks.record.sound ? "headphones" : "photo_library"
        visible: marks.showsKind && (marks.record.sound || marks.record.photoSet)
    }
    Words {
        leftPadding: 15
        text: marks.record.comments

        Sign { y: 1; size: 12; glyph: "chat_bubble_outline" }
    }
    Sign { objectName: "coin badge"; glyph: marks.record.priced ? "monetization_on" : ""; color: "#f0a800" }
    Sign { objectName: "lock badge"; glyph: marks.record.locked ? "lock" : ""; color: "#c98a4b" }
    Words { text: marks.ending; color: Colors.faintText }
}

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

    Rectangle {
        width: 28
        height: 14
        radius: 2
        color: "transparent"
        border { width: 1; color: label.color }
        visible: marks.record.onTop || marks.record.advertisement

        MarkWords {
            id: label

            anchors.centerIn: parent
            text: marks.record.advertisement ? "推广" : "置顶"
            color: marks.record.advertisement ? Colors.quietText : Theme.selectedPart
            font.pixelSize: 10
        }
    }
    MarkWords { text: marks.record.date }
    MarkSign {
        glyph: marks.record.sound ? "headphones" : "photo_library"
        visible: marks.showsKind && (marks.record.sound || marks.record.photoSet)
    }
    MarkWords {
        leftPadding: 15
        text: marks.record.comments

        MarkSign { y: 1; size: 12; glyph: "chat_bubble_outline" }
    }
    MarkSign { objectName: "coin badge"; glyph: marks.record.priced ? "monetization_on" : ""; color: "#f0a800" }
    MarkSign { objectName: "lock badge"; glyph: marks.record.locked ? "lock" : ""; color: "#c98a4b" }
    MarkWords { text: marks.ending; color: Colors.faintText }
}

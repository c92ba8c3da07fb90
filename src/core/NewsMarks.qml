import QtQuick
import News.Kit
import News.Core

// The small line below a news title: pinned, how old, what kind, how many comments, what it costs.
Row {
    id: marks

    required property newsRow record
    property string ending // further words at the end

    height: 14
    spacing: 6

    component Words: Text {
        height: 14
        textFormat: Text.PlainText
        verticalAlignment: Text.AlignVCenter
        font.pixelSize: 11
        color: "#8a9099"
    }
    component Sign: Icon {
        size: 13
        color: "#8a9099"
    }

    Rectangle {
        width: 28
        height: 14
        radius: 2
        color: "transparent"
        border { width: 1; color: Theme.selectedPart }
        visible: marks.record.onTop

        Words { anchors.centerIn: parent; text: "置顶"; color: Theme.selectedPart; font.pixelSize: 10 }
    }
    Words { text: marks.record.date; visible: text !== "" }
    Sign {
        glyph: marks.record.kind === 1 ? "photo_library" : "headphones"
        visible: marks.record.kind !== 0
    }
    Row {
        spacing: 2
        visible: marks.record.commentCount > 0

        Sign { glyph: "chat_bubble_outline" }
        Words { text: marks.record.commentCount }
    }
    Sign { glyph: "monetization_on"; color: "#f0a800"; objectName: "coin badge"; visible: marks.record.priced }
    Sign { glyph: "lock"; color: "#c98a4b"; objectName: "lock badge"; visible: marks.record.locked }
    Words { text: marks.ending; visible: text !== "" }
}

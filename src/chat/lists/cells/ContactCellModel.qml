import QtQuick
import News.Kit
import News.Core
import News.Chat

// A conversation: photo, name, time and a line of the last message. An agent's position stands before his name.
ChatCell {
    id: cell

    nameX: 60 + position.contentWidth
    nameRoom: Math.min(170, (time.text === "" ? 310 : time.x - 6) - nameX)

    OneLineText {
        id: position

        x: 60
        y: cell.record.frames.nameY
        width: 155
        text: cell.record.prefix
        color: "#b7b7b7"
        font.pixelSize: 16
    }
    OneLineText {
        id: time

        x: 290 - width
        y: cell.record.frames.nameY
        text: cell.record.time
        color: Colors.faintText
        font.pixelSize: 13
    }
    RichTextView { x: 60; y: cell.record.frames.previewY; content: cell.record.preview }
}

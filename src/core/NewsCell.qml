pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// One item in a list: title, summary and a picture, or a row of three pictures.
Rectangle {
    id: cell

    required property newsRow record
    property string ending
    readonly property bool threefold: record.pictures.length > 0
    readonly property bool pictured: !threefold && (record.picture !== "" || record.kind === 2)
    readonly property real textWidth: width - (pictured ? 112 : 24)

    signal tapped
    signal played

    width: 320
    height: threefold ? 130 : 80
    color: tap.pressed ? "#f1f3f5" : "white"
    objectName: "news:" + record.title
    Accessible.role: Accessible.Button
    Accessible.name: record.title

    Text {
        id: title

        x: 12
        y: 9
        width: cell.textWidth
        text: cell.record.title
        textFormat: Text.PlainText
        font.pixelSize: 16
        lineHeight: 21
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
        maximumLineCount: cell.threefold ? 1 : 2
        elide: Text.ElideRight
        color: cell.record.read ? "#999999" : "#333333"
    }
    Text {
        x: 12
        y: 34
        width: cell.textWidth
        visible: !cell.threefold && title.lineCount < 2
        text: cell.record.content
        textFormat: Text.PlainText
        font.pixelSize: 12
        maximumLineCount: 1
        elide: Text.ElideRight
        color: "#8a9099"
    }
    NewsMarks { x: 12; y: cell.height - 24; record: cell.record; ending: cell.ending }
    Picture {
        x: parent.width - 92
        y: 10
        width: 80
        height: 60
        visible: cell.pictured
        address: cell.pictured ? cell.record.picture : ""
    }
    Repeater {
        model: cell.threefold ? 1 : 0
        delegate: Row {
            x: 12
            y: 34
            spacing: 6

            Repeater {
                model: cell.record.pictures

                delegate: Picture {
                    required property string modelData

                    width: (cell.width - 36) / 3
                    height: 64
                    address: modelData
                }
            }
        }
    }
    Rectangle { x: 12; y: parent.height - 1; width: parent.width - 24; height: 1; color: "#eceef1" }
    TapHandler { id: tap; onTapped: cell.tapped() }
    Repeater {
        model: cell.record.kind === 2 ? 1 : 0
        delegate: PlayButton { x: cell.width - 70; y: 22; objectName: "play:" + cell.record.title; onTapped: cell.played() }
    }
}

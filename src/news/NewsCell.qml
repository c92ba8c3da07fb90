import QtQuick
import News.Kit
import News.Core

// One item of a column: title, summary and a picture.
Item {
    id: cell

    required property newsRecord record
    readonly property bool pictured: record.newsPhoto !== ""

    signal tapped

    height: 80
    objectName: "news:" + record.newsTitle

    Text {
        x: 12
        y: 10
        width: picture.x - 20
        height: 40
        text: cell.record.newsTitle
        textFormat: Text.PlainText
        font.pixelSize: 16
        lineHeight: 20
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        color: "#222428"
    }
    Text {
        x: 12
        y: 54
        width: picture.x - 20
        text: cell.record.content
        textFormat: Text.PlainText
        font.pixelSize: 12
        maximumLineCount: 1
        elide: Text.ElideRight
        color: "#8a9099"
    }
    Picture {
        id: picture

        x: cell.pictured ? parent.width - width - 12 : parent.width
        y: 10
        width: 80
        height: 60
        visible: cell.pictured
        address: cell.record.newsPhoto
    }
    Rectangle { x: 12; y: parent.height - 1; width: parent.width - 24; height: 1; color: "#eceef1" }
    TapHandler { onTapped: cell.tapped() }
}

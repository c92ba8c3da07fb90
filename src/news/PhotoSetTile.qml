import QtQuick
import News.Kit
import News.Core
import News.News

// One photo set on the wall: its first picture, how many there are, and the title.
Rectangle {
    id: card

    required property waterfallTile tile
    readonly property newsRow row: tile.row

    signal tapped

    width: tile.place.width
    height: tile.place.height
    radius: 3
    color: tap.pressed ? "#f1f3f5" : "white"
    objectName: "news:" + row.title
    Accessible.role: Accessible.Button
    Accessible.name: row.title

    Picture {
        width: parent.width
        height: card.tile.pictureHeight
        address: card.row.picture

        Rectangle {
            anchors { right: parent.right; bottom: parent.bottom; margins: 6 }
            width: count.width + 12
            height: 18
            radius: 9
            color: "#80000000"
            visible: card.row.picCount > 1

            Row {
                id: count

                anchors.centerIn: parent
                spacing: 3

                Icon { size: 12; height: 18; glyph: "photo_library"; color: "white" }
                Text {
                    height: 18
                    text: card.row.picCount
                    color: "white"
                    font.pixelSize: 11
                    verticalAlignment: Text.AlignVCenter
                }
            }
        }
        Row {
            anchors { left: parent.left; top: parent.top; margins: 6 }
            spacing: 4

            Icon { size: 18; glyph: "monetization_on"; color: "#ffc61a"; objectName: "coin badge"; visible: card.row.priced }
            Icon { size: 18; glyph: "lock"; color: "white"; objectName: "lock badge"; visible: card.row.locked }
        }
    }
    Text {
        x: 8
        y: card.tile.pictureHeight + 7
        width: parent.width - 16
        text: card.row.title
        textFormat: Text.PlainText
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        lineHeight: 19
        lineHeightMode: Text.FixedHeight
        font.pixelSize: 14
        color: card.row.read ? "#999999" : "#333333"
    }
    TapHandler { id: tap; onTapped: card.tapped() }
}

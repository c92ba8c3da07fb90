pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Photos

// The page behind the last photo: up to four sets to go on with.
Item {
    id: page

    required property GalleryDetailViewController controller
    readonly property list<newsRow> tiles: controller.tiles

    GalleryBackButton { onTapped: page.controller.leftBtnClik() }
    PlainText {
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top; verticalCenterOffset: 42 }
        text: "推荐图库"
        font.pixelSize: 19
        color: "white"
    }
    Grid {
        x: 11.5
        y: 98.5
        columns: 2
        columnSpacing: 17
        rowSpacing: 27.5

        Repeater {
            model: page.tiles.length

            delegate: Tappable {
                id: tile

                required property int index
                readonly property newsRow record: page.tiles[index]

                width: 140
                height: 161
                objectName: "set:" + record.title
                Accessible.name: record.title
                onTapped: page.controller.openRecommended(record)

                Rectangle {
                    width: 140
                    height: 120
                    radius: 2
                    color: "#2b2e33"

                    Picture {
                        anchors { fill: parent; margins: 3 }
                        address: tile.record.picture
                        placeholder: Pictures.glyph("galleryTujidefaut-tu")
                        ground: "black"
                        ink: Colors.signOnBlack
                    }
                }
                PlainText {
                    x: 2
                    y: 126
                    width: 136
                    text: tile.record.title
                    font.pixelSize: 14
                    color: "white"
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    elide: Text.ElideRight
                }
            }
        }
    }
}

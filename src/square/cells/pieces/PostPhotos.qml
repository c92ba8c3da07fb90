pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Square

// One photo, or up to nine tiles. Each is cropped to its frame.
Item {
    id: photos

    required property PostCell cell

    PostTarget { cell: photos.cell; record: photos.cell.layout.photoArea }
    Repeater {
        model: photos.cell.photos
        delegate: PostTarget {
            id: tile

            objectName: "photo:" + record.index
            cell: photos.cell
            pressedOpacity: 0.8
            Accessible.name: "图片"

            Picture { anchors.fill: parent; address: tile.record.address }
        }
    }
}

import QtQuick
import News.Kit
import News.Square

// The grey band of a shared link, or of a hot entry.
Item {
    id: box

    required property PostCell cell
    required property postBand record
    readonly property rect pictureFrame: record.picture.frame

    HDHotButton { cell: box.cell; record: box.record.piece }
    Picture {
        x: box.pictureFrame.x
        y: box.pictureFrame.y
        width: 45
        height: 45
        visible: box.record.picture.shown
        address: box.record.picture.address
        ground: PostColors.line
    }
    PostLabel {
        record: box.record.title
        font.pixelSize: box.record.titleSize
        wrapMode: Text.Wrap
        maximumLineCount: 2
        rightPadding: 4
    }
    // A little above its frame, which ends with the band.
    PostLabel { record: box.record.description; y: frame.y - 3; color: PostColors.time; font.pixelSize: 11 }
}

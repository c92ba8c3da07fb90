import QtQuick
import News.Kit
import News.Core

// The panel at the foot of a page: title, counter and description.
Item {
    id: caption

    required property PhotoView photo
    required property pagerPicture picture
    property bool shown: true

    x: photo.panel.x
    y: photo.panel.y
    width: photo.panel.width
    height: photo.panel.height
    opacity: shown ? 1 : 0

    Behavior on opacity {
        NumberAnimation { duration: 200 }
    }

    Rectangle { anchors.fill: parent; color: Colors.shade }
    PlainText {
        x: caption.photo.titleLabel.x
        y: caption.photo.titleLabel.y
        width: caption.photo.titleLabel.width
        height: caption.photo.titleLabel.height
        text: caption.photo.title
        font.pixelSize: 20
        lineHeight: 24
        lineHeightMode: Text.FixedHeight
        wrapMode: Text.Wrap
        maximumLineCount: 2
        elide: Text.ElideRight
        color: "white"
    }
    Flickable {
        x: caption.photo.contentText.x
        y: caption.photo.contentText.y
        width: caption.photo.contentText.width
        height: caption.photo.contentText.height
        contentHeight: description.y + description.height
        interactive: contentHeight > height
        clip: true

        PlainText {
            id: counter

            x: 5
            y: 5
            text: caption.picture.pageText
            font.pixelSize: 17
            onImplicitWidthChanged: description.forceLayout()
            color: "white"
        }
        // The first line begins behind the counter.
        PlainText {
            id: description

            x: 5
            y: 10
            width: parent.width - 10
            text: caption.picture.content
            onLineLaidOut: line => {
                if (line.number > 0) return;
                line.x = counter.implicitWidth + 8;
                line.width = width - line.x;
            }
            font.pixelSize: 12
            wrapMode: Text.Wrap
            color: "white"
        }
    }
}

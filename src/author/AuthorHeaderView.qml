pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Author

// Picture, name, profile lines and tags, and the bar that counts the author's items.
Item {
    id: view

    required property CheckAuthorViewController controller
    readonly property authorHeader header: controller.header
    readonly property list<authorLabel> lines: controller.header.lines
    readonly property list<authorLabel> tags: controller.header.tags

    width: 320
    height: header.height

    Picture {
        x: 12.5
        y: 10
        width: 75
        height: 75
        objectName: "author's picture"
        address: view.header.picture
        placeholder: Pictures.glyph("authorinfo-head2")
    }
    AuthorWords { x: 107.5; y: 17; width: 170; height: 23; text: view.header.name; font.pixelSize: 17 }
    Repeater {
        model: view.lines.length

        delegate: AuthorWords {
            required property int index
            readonly property authorLabel line: view.lines[index]

            x: line.frame.x
            y: line.frame.y
            width: line.frame.width
            height: line.frame.height
            text: line.text
        }
    }
    // Its place is kept, but readers are not shown how often an author was praised.
    Item {
        visible: false

        NamedPicture { x: 27.5; y: 90; width: 19; height: 19; name: "authorinfo-zan-ico" }
        AuthorWords { x: 49.5; y: 96; width: 50; height: 13; text: view.controller.praiseAndcollectCount }
    }
    Repeater {
        model: view.tags.length

        delegate: Rectangle {
            id: badge

            required property int index
            readonly property authorLabel tag: view.tags[index]

            x: tag.frame.x
            y: tag.frame.y
            width: tag.frame.width
            height: tag.frame.height
            radius: 2
            color: "#a50800"

            PlainText { anchors.centerIn: parent; text: badge.tag.text; font.pixelSize: 10; color: "white" }
        }
    }
    Rectangle {
        anchors.bottom: parent.bottom
        width: parent.width
        height: 25
        color: "#e9e9e9"

        AuthorWords { x: 12.5; width: 200; height: parent.height; text: "历史发布（" + view.controller.newsCount + "）" }
    }
}

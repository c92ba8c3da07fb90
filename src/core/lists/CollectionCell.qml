import QtQuick
import News.Kit
import News.Core

// One favourite: its title opens it, the bin removes it. As high as the title needs.
Tappable {
    id: cell

    required property myFavoriteRecord record

    signal opened
    signal deleted

    width: 320
    height: title.height + 25
    color: "white"
    pressedColor: Colors.pressed
    objectName: "favourite:" + record.favTitle
    Accessible.name: record.favTitle
    onTapped: opened()

    PlainText {
        id: title

        x: 12
        anchors.verticalCenter: parent.verticalCenter
        width: 250
        text: cell.record.favTitle
        wrapMode: Text.Wrap
        font.pixelSize: 15
    }
    Tappable {
        x: parent.width - 56
        width: 56
        height: parent.height
        objectName: "delete:" + cell.record.favTitle
        Accessible.name: "删除"
        onTapped: cell.deleted()

        Icon { x: 12; height: parent.height; size: 20; glyph: "delete_outline"; color: Colors.quietText }
    }
    Hairline { x: 12; y: parent.height - 1; width: parent.width - 24 }
}

import QtQuick
import News.Kit
import News.Core

// One favourite: its title opens it, the bin removes it. As high as the title needs.
Rectangle {
    id: cell

    required property myFavoriteRecord record

    signal opened
    signal deleted

    width: 320
    height: title.height + 25
    color: tap.pressed ? "#f1f3f5" : "white"
    objectName: "favourite:" + record.favTitle

    Text {
        id: title

        x: 12
        anchors.verticalCenter: parent.verticalCenter
        width: 250
        text: cell.record.favTitle
        textFormat: Text.PlainText
        wrapMode: Text.Wrap
        font.pixelSize: 15
        color: "#333333"
    }
    MouseArea { id: tap; anchors.fill: parent; onClicked: cell.opened() }
    Icon {
        x: parent.width - 44
        anchors.verticalCenter: parent.verticalCenter
        size: 20
        glyph: "delete_outline"
        color: bin.pressed ? "#c3c8ce" : "#8a9099"
    }
    MouseArea {
        id: bin

        x: parent.width - 56
        width: 56
        height: parent.height
        objectName: "delete:" + cell.record.favTitle
        Accessible.role: Accessible.Button
        Accessible.name: "删除"
        onClicked: cell.deleted()
    }
    Rectangle { x: 12; y: parent.height - 1; width: parent.width - 24; height: 1; color: "#eceef1" }
}

import QtQuick
import News.Kit
import News.Core

// One photo of the picker's grid, with its tick.
Tappable {
    id: tile

    required property AlbumPicker picker
    required property albumTile record
    required property int index

    width: picker.style.tile.width
    height: picker.style.tile.height
    pressedOpacity: 0.8
    Accessible.name: "照片" + (index + 1)
    onTapped: picker.tap(record.path)

    Picture {
        anchors.fill: parent
        path: tile.record.path
        onFailedChanged: if (failed) tile.picker.drop(path)
    }
    Tappable {
        anchors.right: parent.right
        width: tile.picker.style.tickSize
        height: width
        visible: tile.picker.style.hasTicks
        Accessible.role: Accessible.CheckBox
        Accessible.name: "选择照片" + (tile.index + 1)
        Accessible.checked: tile.record.ticked
        onTapped: tile.picker.toggle(tile.record.path)

        // Lets the tick stand out from any photo.
        Rectangle {
            anchors { fill: parent; margins: parent.width / 8 }
            radius: width / 2
            color: tile.record.ticked ? "white" : Colors.veil
        }
        NamedPicture {
            anchors.fill: parent
            name: "friends_sends_pictures_select_icon_" + (tile.record.ticked ? "selected" : "unselected")
        }
    }
}

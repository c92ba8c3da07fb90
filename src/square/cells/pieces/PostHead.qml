import QtQuick
import News.Kit
import News.Square

// Whose post it is, or in a timeline of which day, and its label.
Item {
    id: head

    required property PostCell cell

    PostTarget {
        id: icon

        objectName: "icon:" + record.text
        cell: head.cell
        record: head.cell.layout.icon
        width: 40
        height: 40
        Accessible.name: objectName

        Picture { width: icon.frame.width; height: icon.frame.height; address: icon.record.address; placeholder: "person" }
    }
    PostButton {
        cell: head.cell
        record: head.cell.layout.name
        ink: PostColors.name
        font { pixelSize: 16; bold: true }
    }
    PostLabel { record: head.cell.layout.label; color: PostColors.label; font.pixelSize: 16 }
    // The date stands a little to the left of its frames: "12月" would touch the post's text.
    PostLabel { record: head.cell.layout.day; x: frame.x - 2; color: "black"; font { pixelSize: 15; bold: true } }
    PostLabel { record: head.cell.layout.month; x: frame.x - 3; color: "black"; font { pixelSize: 11; bold: true } }
}

import QtQuick
import News.Kit
import News.Core
import News.Profile

// One row of a grouped table, with the gaps and words that begin and end its section.
Item {
    id: row

    required property GroupedTable table
    required property tableRow record
    readonly property tableStyle style: table.style

    height: footer.y + footer.height

    Tappable {
        id: line

        y: row.record.beginsSection ? row.style.headerHeight : 0
        width: parent.width
        height: row.style.rowHeight
        color: row.style.rowColor
        pressedColor: row.style.pressedColor
        enabled: row.record.acts
        Accessible.name: row.record.title
        onTapped: row.table.choose(row.record.title)

        Hairline { x: row.record.beginsSection ? 0 : title.x; color: Colors.edge }
        Hairline { y: line.height - 1; color: Colors.edge; visible: row.record.endsSection }
        NamedPicture {
            id: icon

            x: 20
            anchors.verticalCenter: parent.verticalCenter
            width: 22
            height: 22
            name: row.record.icon
        }
        PlainText {
            id: title

            x: row.record.icon === "" ? 15 : icon.x + icon.width + 20
            anchors.verticalCenter: parent.verticalCenter
            text: row.record.title
            color: row.style.ink
            font.pixelSize: 15
        }
        PlainText {
            anchors { right: parent.right; rightMargin: arrow.visible ? 32 : 15; verticalCenter: parent.verticalCenter }
            text: row.record.detail
            color: row.style.detailColor
            font.pixelSize: row.style.detailSize
        }
        RowArrow { id: arrow; visible: row.record.hasArrow }
    }
    RowSwitch {
        anchors { right: line.right; rightMargin: 14; verticalCenter: line.verticalCenter }
        visible: row.record.hasSwitch
        on: row.record.on
        objectName: "switch:" + row.record.title
        Accessible.name: row.record.title
        onTapped: row.table.toggle(row.record.title)
    }
    PlainText {
        id: footer

        x: 10
        y: line.y + line.height
        width: parent.width - 2 * x
        height: row.record.endsSection ? Math.max(row.record.footerHeight, row.style.footerHeight) : 0
        text: row.record.footer
        color: Colors.quietText
        font.pixelSize: 14
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

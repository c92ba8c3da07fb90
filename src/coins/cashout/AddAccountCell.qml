import QtQuick
import News.Kit

// The last row of the accounts: adds one, and turns the deleting of others on and off.
Item {
    id: cell

    property bool editing: false
    property bool canEdit: false

    signal additionWanted
    signal editWanted

    width: parent.width
    height: 50

    Tappable {
        anchors { fill: parent; rightMargin: 50 }
        Accessible.name: "添加银行卡"
        onTapped: cell.additionWanted()

        Row {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            spacing: 8

            Icon {
                size: 22
                glyph: "add_circle_outline"
                color: cell.palette.highlight
            }
            PlainText {
                height: 22
                text: "添加银行卡"
                color: cell.palette.highlight
                font.pixelSize: 15
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
    Tappable {
        anchors.right: parent.right
        width: 50
        height: parent.height
        visible: cell.canEdit
        Accessible.name: cell.editing ? "完成删除" : "删除账户"
        onTapped: cell.editWanted()

        Icon {
            anchors.centerIn: parent
            size: 22
            glyph: cell.editing ? "done" : "delete_outline"
            color: Colors.quietText
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Account

// One line of "my account". The lines of a section make a card, with a gap above it.
Item {
    id: row

    required property accountRow record
    readonly property bool isService: record.service !== 0

    signal tapped
    signal serviceTapped

    height: line.y + line.height

    FormControl {
        id: line

        y: row.record.beginsSection ? 10 : 0
        width: parent.width
        height: 43
        bottomInset: row.record.endsSection ? 0 : -1 // under the next line: no seam between two pixels
        enabled: row.record.opens
        Accessible.name: row.record.title
        onClicked: row.tapped()

        // Rounded where the card ends: the other corners are cut off.
        background: Item {
            clip: true

            Rectangle {
                anchors {
                    fill: parent
                    topMargin: row.record.beginsSection ? 0 : -radius
                    bottomMargin: row.record.endsSection ? 0 : -radius
                }
                radius: 8
                color: line.pressed ? Colors.pressed : "white"
            }
        }

        Hairline { x: title.x; visible: !row.record.beginsSection }
        ServiceBadge {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            width: 28
            picture: row.record.picture
        }
        PlainText {
            id: title

            x: row.isService ? 50 : 14
            anchors.verticalCenter: parent.verticalCenter
            text: row.record.title
            font.pixelSize: 15
        }
        PlainText {
            anchors { left: title.right; right: parent.right; margins: 14; verticalCenter: parent.verticalCenter }
            text: row.record.detail
            color: Colors.quietText
            font.pixelSize: 14
            elide: Text.ElideMiddle
            horizontalAlignment: Text.AlignRight
        }
        RowArrow { visible: row.record.opens }
    }
    FormLink {
        anchors { right: line.right; top: line.top; bottom: line.bottom }
        width: 100
        rightPadding: 14
        visible: row.isService
        objectName: "binding of " + row.record.title
        text: row.record.bound ? "取消绑定" : "点击绑定"
        color: row.record.bound ? Colors.quietText : Colors.warning
        alignment: Text.AlignRight
        onClicked: row.serviceTapped()
    }
}

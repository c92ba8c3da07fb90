import QtQuick
import News.Kit
import News.Account

// One line of "my account"; the last one of a group leaves a gap below it.
Item {
    id: row

    required property accountRow record

    signal tapped
    signal serviceTapped

    width: 320
    height: record.endsSection ? 54 : 44
    objectName: "row:" + record.title

    Rectangle {
        width: parent.width
        height: 44
        color: touch.pressed && row.record.opens ? "#eceef1" : "white"

        MouseArea {
            id: touch

            anchors.fill: parent
            onClicked: row.tapped()
        }
        ServiceBadge {
            x: 12
            anchors.verticalCenter: parent.verticalCenter
            width: 26
            visible: row.record.service !== 0
            picture: row.record.service === 0 ? "QQWeiBo" : row.record.picture
        }
        Text {
            x: row.record.service === 0 ? 14 : 48
            anchors.verticalCenter: parent.verticalCenter
            text: row.record.title
            color: "#222428"
            font.pixelSize: 15
        }
        Text {
            anchors { right: parent.right; rightMargin: 14; verticalCenter: parent.verticalCenter }
            text: row.record.detail
            textFormat: Text.PlainText
            color: "#8a9099"
            font.pixelSize: 14
        }
        Icon {
            anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
            visible: row.record.opens
            size: 20
            glyph: "chevron_right"
            color: "#c3c8ce"
        }
        AccountLink {
            x: parent.width - 140
            width: 126
            height: parent.height
            visible: row.record.service !== 0
            objectName: "service" + row.record.service
            text: row.record.bound ? "取消绑定" : "点击绑定"
            color: row.record.bound ? "grey" : "red"
            alignment: Text.AlignRight
            onClicked: row.serviceTapped()
        }
        Rectangle {
            x: row.record.endsSection ? 0 : 14
            anchors.bottom: parent.bottom
            width: parent.width - x
            height: 0.5
            color: "#e3e6ea"
        }
    }
}

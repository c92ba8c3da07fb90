pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

Column {
    id: sheet

    required property Alert alert
    readonly property int last: alert ? alert.buttons.length - 1 : 0

    spacing: 8

    Rectangle {
        width: parent.width
        height: choices.height
        radius: 12
        color: Colors.bar

        Column {
            id: choices

            width: parent.width

            PlainText {
                width: parent.width
                height: 44
                visible: text !== ""
                text: sheet.alert ? sheet.alert.title : ""
                color: Colors.quietText
                font.pixelSize: 13
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
                maximumLineCount: 1
                elide: Text.ElideRight
            }
            Repeater {
                model: sheet.alert ? Array.from(sheet.alert.buttons).slice(0, sheet.last) : []

                delegate: SheetButton {
                    required property int index
                    required property string modelData

                    width: choices.width
                    text: modelData
                    onTapped: sheet.alert.press(index)

                    Hairline { thickness: 0.5; color: Colors.strongLine; visible: parent.y > 0 }
                }
            }
        }
    }
    Rectangle {
        width: parent.width
        height: 44
        radius: 12
        color: Colors.bar

        SheetButton {
            width: parent.width
            text: sheet.alert?.buttons[sheet.last] ?? ""
            font.bold: true
            onTapped: sheet.alert.press(sheet.last)
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Controls.Basic
import News.Kit

Rectangle {
    id: box

    required property Alert alert
    readonly property var buttons: alert ? alert.buttons : []
    readonly property bool sideBySide: buttons.length === 2

    width: 270
    height: column.height
    radius: 12
    color: Colors.bar

    Column {
        id: column

        width: parent.width
        topPadding: 19

        PlainText {
            x: 16
            width: parent.width - 32
            visible: text !== ""
            text: box.alert ? box.alert.title : ""
            color: "black"
            font { pixelSize: 17; bold: true }
            wrapMode: Text.Wrap
            maximumLineCount: 6
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
        Item { width: 1; height: 5 }
        PlainText {
            x: 16
            width: parent.width - 32
            visible: text !== ""
            text: box.alert ? box.alert.message : ""
            color: "black"
            font.pixelSize: 14
            wrapMode: Text.Wrap
            maximumLineCount: 18 // with the title's, the buttons stay on the screen, whatever a page has to say
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
        Repeater {
            model: box.alert ? box.alert.fieldCount : 0

            delegate: TextField {
                required property int index

                x: 16
                width: column.width - 32
                topInset: 8
                topPadding: 14
                objectName: "alertField" + index
                placeholderText: box.alert?.placeholder(index) ?? ""
                text: box.alert?.fieldText(index) ?? ""
                echoMode: !box.alert || box.alert.isSecure(index) ? TextInput.Password : TextInput.Normal
                font.pixelSize: 14
                Component.onCompleted: if (index === 0) forceActiveFocus()
                onTextEdited: box.alert.setFieldText(index, text)
            }
        }
        Item { width: 1; height: 19 }
        Flow {
            width: parent.width

            Repeater {
                model: box.buttons

                delegate: SheetButton {
                    required property int index
                    required property string modelData

                    width: box.sideBySide ? column.width / 2 : column.width
                    text: modelData
                    font.bold: index === 0 && box.buttons.length > 1
                    onTapped: box.alert.press(index)

                    Hairline { thickness: 0.5; color: Colors.strongLine }
                    Hairline { vertical: true; thickness: 0.5; color: Colors.strongLine; visible: box.sideBySide && parent.index === 1 }
                }
            }
        }
    }
}

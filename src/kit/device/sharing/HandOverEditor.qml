import QtQuick
import QtQuick.Controls.Basic
import News.Kit

// A text message, which can be changed before it goes out.
HandOverBox {
    id: editor

    Rectangle {
        width: parent.width
        height: 140
        radius: 6
        border.color: field.activeFocus ? Colors.action : Colors.outline

        ScrollView {
            anchors { fill: parent; margins: 2 }
            contentWidth: availableWidth
            ScrollBar.horizontal.policy: ScrollBar.AlwaysOff // even unseen it would take taps

            TextArea {
                id: field

                objectName: "message text"
                padding: 8
                leftPadding: 8
                text: editor.sheet.text
                textFormat: TextEdit.PlainText
                color: Colors.text
                font.pixelSize: 14
                wrapMode: TextEdit.Wrap
                selectByMouse: true
                onTextChanged: editor.sheet.text = text
            }
        }
    }
}

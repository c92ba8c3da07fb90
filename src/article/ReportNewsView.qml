import QtQuick
import News.Kit
import News.Core
import News.Article

Rectangle {
    id: view

    required property ReportNewsViewController controller

    color: Colors.lightGround

    CustomNavBar { nav: view.controller.nav }

    Rectangle {
        x: 10
        y: 74
        width: 300
        height: 180
        radius: 4
        color: "white"
        border.color: box.activeFocus ? Colors.strongLine : Colors.outline

        Flickable {
            id: scroll

            anchors { fill: parent; margins: 2 }
            contentHeight: box.height
            clip: true

            TextEdit {
                id: box

                // The end of what is written stays in sight.
                onCursorRectangleChanged: {
                    const bottom = cursorRectangle.y + cursorRectangle.height + 8;
                    if (bottom > scroll.contentY + scroll.height) scroll.contentY = bottom - scroll.height;
                    else if (cursorRectangle.y < scroll.contentY) scroll.contentY = cursorRectangle.y - 8;
                }
                width: scroll.width
                height: Math.max(scroll.height, contentHeight + 16)
                padding: 8
                objectName: "report text"
                textFormat: TextEdit.PlainText
                wrapMode: TextEdit.Wrap
                selectByMouse: true
                font.pixelSize: 15
                color: Colors.text
                onTextChanged: view.controller.textViewDidChange(text)
                onActiveFocusChanged: if (!activeFocus) view.controller.textViewDidEndEditing()
                Keys.onReturnPressed: view.controller.rightBtnClicked()
                Keys.onEnterPressed: view.controller.rightBtnClicked()
            }
        }
        PlainText {
            x: 10
            y: 10
            visible: box.text === ""
            text: "请输入举报内容..."
            font.pixelSize: 15
            color: Colors.faintText
        }
    }

    Connections {
        target: view.controller

        function onTextChanged() {
            box.text = view.controller.text;
            box.cursorPosition = box.length;
        }
    }
}

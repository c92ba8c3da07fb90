import QtQuick
import News.Kit
import News.Core

// The comment bar's field: it grows with its frame, and scrolls when that grows no more.
Rectangle {
    id: field

    property ViewController inputView
    // The width in which the bar measures its text.
    readonly property real lineWidth: 180

    signal edited(string text, int caret, string composing)

    function show(text: string) {
        input.text = text;
        input.cursorPosition = input.length;
    }
    function forceActiveFocus() { input.forceActiveFocus(); }

    color: "white"
    radius: 5
    border { width: 1; color: input.activeFocus ? "#a9c3e6" : Colors.outline }

    Flickable {
        id: scrolled

        // Keeps the caret in view.
        function follow(caret: rect) {
            const below = caret.y + caret.height - contentY - height;
            const y = below > 0 ? contentY + below + 7 : Math.min(contentY, caret.y);
            scroll.to = Math.max(0, Math.min(y, contentHeight - height));
            if (scroll.to !== contentY || scroll.running) scroll.restart();
        }

        anchors { fill: parent; margins: 1 }
        contentHeight: input.height
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        onHeightChanged: follow(input.cursorRectangle)

        NumberAnimation { id: scroll; target: scrolled; property: "contentY"; duration: 200 }
        TextEdit {
            id: input

            objectName: "comment field"
            Accessible.name: "我也来评评"
            width: scrolled.width
            height: Math.max(scrolled.height, contentHeight + topPadding + bottomPadding)
            leftPadding: 9
            rightPadding: width - leftPadding - field.lineWidth
            topPadding: field.height > 30 ? 3 : 6
            bottomPadding: 3
            font.pixelSize: 14
            textFormat: TextEdit.PlainText
            wrapMode: TextEdit.WrapAnywhere
            selectByMouse: true
            selectionColor: "#b9d4f5"
            selectedTextColor: color
            color: Colors.text
            InputView.screen: field.inputView
            onTextChanged: field.edited(text, cursorPosition, preeditText)
            onPreeditTextChanged: field.edited(text, cursorPosition, preeditText)
            onCursorRectangleChanged: scrolled.follow(cursorRectangle)

            PlainText {
                objectName: "placeholder"
                x: 11
                height: 28
                visible: input.length === 0 && input.preeditText === ""
                text: "我也来评评"
                color: Colors.placeholder
                font: input.font
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
}

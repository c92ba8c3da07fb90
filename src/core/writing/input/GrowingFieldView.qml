import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// Shows a growing field, and tells it what the writer does.
Item {
    id: view

    required property GrowingField controller
    readonly property fieldStyle style: controller.style
    // Held lower than its text while nobody writes: one line stands for the whole.
    readonly property bool folded: !controller.editing && height < controller.height
    property rect shownLine
    property bool showing: false

    function show() {
        showing = true;
        const composes = input.preeditText !== "";
        if (composes) input.clear();
        if (composes || input.text !== controller.text) input.text = controller.text;
        input.cursorPosition = controller.caret;
        showing = false;
        place();
    }
    function tellEdit() {
        if (!showing) controller.edited(input.text, input.cursorPosition, input.preeditText);
    }
    function tellSelection() {
        if (!showing) controller.selectionMoved(input.selectionStart, input.length);
    }
    function pressReturn(event: var) { event.accepted = controller.returnPressed(event.isAutoRepeat); }

    // Brings into view the first line with words of a folded field, and else the caret.
    function place() {
        scroll.stop();
        if (folded) {
            shownLine = input.positionToRectangle(Math.max(0, input.text.search(/\S/)));
            scrolled.contentY = shownLine.y;
            return;
        }
        const caret = input.cursorRectangle;
        const below = caret.y + caret.height - scrolled.contentY - scrolled.height;
        const y = below > 0 ? scrolled.contentY + below + style.padding
                            : Math.min(scrolled.contentY, caret.y - input.topPadding);
        scroll.to = Math.max(0, Math.min(y, scrolled.contentHeight - scrolled.height));
        if (scroll.to !== scrolled.contentY) scroll.start();
    }

    onFoldedChanged: place()
    Component.onCompleted: show()

    Connections {
        target: view.controller

        function onShowWanted() { view.show(); }
        function onFocusWanted() { input.forceActiveFocus(); }
    }
    FontMetrics { id: letters; font: input.font }
    NumberAnimation { id: scroll; target: scrolled; property: "contentY"; duration: 200 }

    // Above and below a folded line.
    MouseArea {
        anchors.fill: parent
        onPressed: input.forceActiveFocus()
    }
    Flickable {
        id: scrolled

        y: view.folded ? Math.round((view.height - height) / 2) : 1
        width: view.width
        height: view.folded ? view.shownLine.height : view.height - 2
        contentHeight: input.height
        clip: true
        interactive: view.style.scrolls && !view.folded && contentHeight > height
        boundsBehavior: Flickable.StopAtBounds
        onHeightChanged: if (!view.folded) view.place()

        ScrollIndicator.vertical: ScrollIndicator { active: scrolled.moving || scroll.running }

        TextEdit {
            id: input

            objectName: view.style.name
            Accessible.name: view.controller.placeholder
            width: scrolled.width
            height: Math.max(view.height - 2, contentHeight + topPadding + bottomPadding)
            leftPadding: view.style.leftInset
            rightPadding: width - leftPadding - view.style.lineWidth
            topPadding: view.height > view.style.leastHeight ? bottomPadding
                                                             : Math.round((view.height - letters.height) / 2) - 1
            bottomPadding: Math.max(0, view.style.padding / 2 - 1)
            font { pixelSize: view.style.pixelSize; bold: view.style.bold }
            textFormat: TextEdit.PlainText
            wrapMode: view.style.keepsWords ? TextEdit.Wrap : TextEdit.WrapAnywhere
            selectByMouse: true
            selectionColor: "#b9d4f5"
            selectedTextColor: color
            color: Colors.text
            InputView.screen: view.controller.inputView
            Keys.onReturnPressed: event => view.pressReturn(event)
            Keys.onEnterPressed: event => view.pressReturn(event)
            onTextChanged: {
                view.tellEdit();
                // An undo then puts the cursor back without a word.
                Qt.callLater(view.tellSelection); // qmllint disable type
            }
            onPreeditTextChanged: view.tellEdit()
            onSelectionStartChanged: view.tellSelection()
            onCursorPositionChanged: view.tellSelection()
            onCursorRectangleChanged: view.place()

            PlainText {
                objectName: "placeholder"
                x: input.leftPadding + 2
                y: input.topPadding
                width: view.style.lineWidth
                visible: input.length === 0 && input.preeditText === ""
                text: view.controller.placeholder
                color: view.style.placeholderColor.valid ? view.style.placeholderColor : Colors.placeholder
                font: input.font
                elide: Text.ElideRight
            }
        }
    }
    // Takes the press that must not begin an edit.
    MouseArea {
        anchors.fill: parent
        onPressed: mouse => mouse.accepted = !view.controller.editing && !view.controller.mayBeginEditing()
    }
}

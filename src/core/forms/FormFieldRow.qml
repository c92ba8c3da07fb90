import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// One text field of a form, with room for a button at its end. Return leads to the next field, and from the
// last one to the screen's main button.
Item {
    id: row

    required property FormField field
    // A button that Return uses instead, as long as it can be used.
    property FormControl returnButton: null
    default property alias trailing: end.data
    // Stands right behind what is typed.
    property string suffix: ""

    function edit() {
        input.forceActiveFocus();
    }
    function editNext() {
        let next = input.nextItemInFocusChain();
        while (!(next instanceof TextField)) next = next.nextItemInFocusChain();
        next.forceActiveFocus();
    }
    function goOn(event: KeyEvent) {
        if (returnButton?.enabled) returnButton.use();
        else if (Positioner.isLastItem) event.accepted = false;
        else editNext();
    }

    width: parent.width
    height: 46

    Hairline { x: input.x; visible: !row.Positioner.isFirstItem }
    Icon {
        x: 12
        anchors.verticalCenter: parent.verticalCenter
        size: 20
        glyph: row.field.glyph
        color: input.activeFocus ? row.palette.highlight : Colors.placeholder
    }
    TextField {
        id: input

        anchors { left: parent.left; right: end.left; top: parent.top; bottom: parent.bottom }
        anchors.leftMargin: row.field.glyph === "" ? 14 : 42
        leftPadding: 0
        rightPadding: 4
        objectName: row.field.name
        text: row.field.text
        placeholderText: row.field.placeholder
        placeholderTextColor: Colors.placeholder
        echoMode: row.field.secure ? TextInput.Password : TextInput.Normal
        passwordCharacter: "•"
        inputMethodHints: row.field.inputHints
        color: Colors.text
        selectionColor: row.palette.highlight
        font.pixelSize: 15
        selectByMouse: true
        background: null
        Accessible.name: row.field.placeholder
        onTextEdited: cursorPosition = row.field.edit(text, cursorPosition)
        onActiveFocusChanged: if (!activeFocus) row.field.editingEnded()
        Keys.onReturnPressed: event => row.goOn(event)
        Keys.onEnterPressed: event => row.goOn(event)
    }
    PlainText {
        x: input.x + input.contentWidth
        anchors.baseline: input.baseline
        visible: input.text !== ""
        text: row.suffix
        color: input.color
        font: input.font
    }
    Row {
        id: end

        anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
    }
}

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Account

// One text field of a form, with room for a button at its end.
Item {
    id: row

    required property AccountField field
    property bool first: false
    default property alias trailing: end.data

    width: 296
    height: 46

    Rectangle {
        x: 42
        width: parent.width - x
        height: 0.5
        color: "#e3e6ea"
        visible: !row.first
    }
    Icon {
        x: 12
        anchors.verticalCenter: parent.verticalCenter
        size: 20
        glyph: row.field.glyph
        color: input.activeFocus ? "#6b7480" : "#a9b0b8"
    }
    TextField {
        id: input

        anchors { left: parent.left; leftMargin: 42; right: end.left; top: parent.top; bottom: parent.bottom }
        leftPadding: 0
        rightPadding: 6
        objectName: row.field.name
        text: row.field.text
        placeholderText: row.field.placeholder
        placeholderTextColor: "#b4bac1"
        echoMode: row.field.secure ? TextInput.Password : TextInput.Normal
        inputMethodHints: row.field.secure ? Qt.ImhHiddenText | Qt.ImhNoPredictiveText : Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
        color: "#222428"
        font.pixelSize: 15
        selectByMouse: true
        background: null
        onTextEdited: row.field.edit(text)
    }
    Row {
        id: end

        anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
        spacing: 4
    }
}

import QtQuick
import News.Core
import News.Account

// The field for the code that comes by message, with the button that asks for it and then shows the seconds
// until it can be asked for again.
FormFieldRow {
    id: row

    required property CodeButton codeButton
    readonly property FormControl button: ask

    signal codeWanted

    FormButton {
        id: ask

        width: 100
        height: 30
        objectName: "code button"
        text: row.codeButton.text
        font.pixelSize: 13
        enabled: row.codeButton.enabled
        onClicked: row.codeWanted()
        onEnabledChanged: if (!enabled) row.edit()
    }
}

import QtQuick
import QtQuick.Controls.Basic

// A button of an alert or an action sheet.
AbstractButton {
    id: button

    height: 44
    objectName: text
    font.pixelSize: 17
    Accessible.name: text

    background: Rectangle {
        radius: 12
        color: button.down ? "#14000000" : "transparent"
    }
    contentItem: Text {
        text: button.text
        textFormat: Text.PlainText
        font: button.font
        color: "#007aff"
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

import QtQuick
import QtQuick.Controls.Basic

// A few words that lead somewhere.
AbstractButton {
    id: link

    property color color: "#2f6fb5"
    property int alignment: Text.AlignLeft

    width: contentItem.implicitWidth
    height: 24
    focusPolicy: Qt.NoFocus

    contentItem: Text {
        text: link.text
        color: link.color
        opacity: link.pressed ? 0.5 : 1
        font.pixelSize: 13
        horizontalAlignment: link.alignment
        verticalAlignment: Text.AlignVCenter
    }
}

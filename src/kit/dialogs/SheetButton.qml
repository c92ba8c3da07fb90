import QtQuick
import News.Kit

// A button of an alert or an action sheet.
Tappable {
    property alias text: label.text
    property alias font: label.font

    height: 44
    radius: 12
    pressedColor: "#14000000"
    objectName: text

    PlainText {
        id: label

        anchors.fill: parent
        font.pixelSize: 17
        color: Colors.action
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

import QtQuick
import News.Kit
import News.Core

// The bar of a screen that has no buttons: its name on the theme's colour.
Rectangle {
    property alias title: label.text

    width: 320
    height: 64
    color: Theme.color

    PlainText {
        id: label

        anchors { fill: parent; topMargin: 20; leftMargin: 20; rightMargin: 20 }
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        elide: Text.ElideRight
        color: "white"
        font { pixelSize: 19; bold: true }
    }
}

import QtQuick
import News.Core

// The bar of a home: the app's name on the theme's colour.
Rectangle {
    property alias title: label.text

    width: 320
    height: 64
    color: Theme.color

    Text {
        id: label

        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 11 }
        textFormat: Text.PlainText
        color: "white"
        font { pixelSize: 19; bold: true }
    }
}

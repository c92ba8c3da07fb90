import QtQuick
import News.Kit
import News.Core

// A row of the about page that leads on.
Tappable {
    property alias text: label.text

    x: 10
    width: parent.width - x
    height: 39
    Accessible.name: text

    PlainText { id: label; anchors.verticalCenter: parent.verticalCenter; color: "black"; font.pixelSize: 13 }
    RowArrow {}
}

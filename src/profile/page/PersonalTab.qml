import QtQuick
import News.Kit

// One of the two tabs in the personal page's header.
Tappable {
    id: tab

    required property string title
    required property bool chosen

    width: 114
    height: 30
    radius: 4
    color: "#66ffffff"
    Accessible.role: Accessible.PageTab
    Accessible.name: title
    Accessible.checked: chosen

    PlainText {
        anchors.centerIn: parent
        text: tab.title
        font.pixelSize: 14
        color: tab.chosen ? "black" : "white"
    }
}

import QtQuick
import News.Kit

// One tab of the chat's home.
Tappable {
    property alias title: label.text
    property alias ink: label.color

    width: 159
    height: 44
    objectName: "tab:" + title
    Accessible.role: Accessible.PageTab

    PlainText { id: label; anchors.centerIn: parent; font.pixelSize: 15 }
}

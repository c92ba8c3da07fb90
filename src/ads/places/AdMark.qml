import QtQuick
import News.Kit

// Says that something is an advertisement, and of which kind.
Rectangle {
    id: mark

    property bool isPublic

    radius: 2
    color: isPublic ? "#3fa463" : "#e8943a"

    PlainText {
        anchors.centerIn: parent
        text: mark.isPublic ? "公益" : "推广"
        color: "white"
        font.pixelSize: mark.width < 30 ? 9 : 11
    }
}

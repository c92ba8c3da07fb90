import QtQuick
import News.Kit

// Lies on the screen that waits for its uploads.
Rectangle {
    required property ViewController controller

    objectName: "upload shield"
    color: Qt.alpha("white", 0.6)
}

import QtQuick
import News.Kit
import News.Core

// Lies over the coins' home while its figures could not be had.
Rectangle {
    id: face

    signal reloadWanted

    // What lies under it takes no taps through it.
    MouseArea { anchors.fill: parent }
    NamedPicture { x: 110; y: 10; width: 100; height: 100; name: "sad-face" }
    Tappable {
        // More than the button that is seen.
        anchors { fill: button; margins: -12 }
        objectName: "reload"
        Accessible.name: "重新加载"
        onTapped: face.reloadWanted()
    }
    Rectangle {
        id: button

        x: 122
        y: 110
        width: 76
        height: 20
        radius: 4
        border.color: Colors.outline

        PlainText { anchors.centerIn: parent; text: "重新加载"; color: Colors.softText; font.pixelSize: 12 }
    }
}

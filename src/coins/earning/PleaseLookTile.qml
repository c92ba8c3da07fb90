import QtQuick
import News.Kit
import News.Core

// Stands for the tasks that are still to come.
Rectangle {
    width: 100
    height: 100
    radius: 4
    color: Colors.ground
    border.color: Colors.edge

    NamedPicture { x: 32; y: 18; width: 36; height: 36; name: "pleaselook" }
    PlainText {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 64
        text: "敬请期待"
        color: Colors.quietText
        font.pixelSize: 13
    }
}

import QtQuick
import News.Kit

// The picture behind the columns; without one the ground is plain.
Rectangle {
    id: ground

    property string address

    color: "#f4f5f7"

    Picture {
        anchors.fill: parent
        visible: loaded
        address: ground.address
    }
}

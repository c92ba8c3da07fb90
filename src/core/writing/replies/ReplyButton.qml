import QtQuick
import News.Kit
import News.Core

// The small bubble with which a comment or a reply is answered.
Tappable {
    id: button

    width: 44
    height: 36
    Accessible.name: "回复"
    pressedOpacity: 1

    NamedPicture {
        anchors.centerIn: parent
        width: 16
        height: 16
        name: "pinglun"
        scale: button.pressed ? 0.8 : 1
    }
}

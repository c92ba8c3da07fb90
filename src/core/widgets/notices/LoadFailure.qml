import QtQuick
import News.Kit
import News.Core

// Lies over what could not be loaded and says why; a tap on it can try again, and so does a login.
Tappable {
    id: face

    property alias text: why.text
    // The words of a button below the text, which does the same as a tap anywhere.
    property alias button: buttonLabel.text

    color: "white"
    objectName: "load failure"
    Accessible.name: why.text
    pressedOpacity: 1

    Connections {
        target: Logins
        enabled: face.visible && face.enabled

        function onFollowed() { face.tapped(); }
    }
    BlankFace {
        id: why

        y: (parent.height - 181) / 2
        width: parent.width
        text: "数据加载失败啦！点击页面刷新"
        picture: "newsdetail-wufaxianshi-ico"
        scale: face.pressed ? 0.97 : 1

        Behavior on scale {
            NumberAnimation { duration: 100 }
        }
    }
    Rectangle {
        anchors { top: why.bottom; topMargin: 24; horizontalCenter: parent.horizontalCenter }
        width: 120
        height: 40
        radius: 4
        visible: face.button !== ""
        color: face.pressed ? Colors.pressed : Colors.lightGround
        border.color: Colors.outline

        PlainText {
            id: buttonLabel

            anchors.centerIn: parent
            color: "black"
            font.pixelSize: 16
        }
    }
}

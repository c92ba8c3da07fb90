import QtQuick
import News.Kit
import News.Core
import News.Chat

// What a list of the chat shows while it has no rows. Only its picture takes taps, so the list can be pulled.
Item {
    id: face

    required property ChatListScreen screen
    property alias tappable: picture.enabled

    signal tapped

    visible: screen.emptyText !== ""

    Tappable {
        id: picture

        objectName: "nobody"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 180
        width: 100
        height: 100
        enabled: false
        onTapped: face.tapped()

        NamedPicture { anchors { fill: parent; margins: 10 } name: "nobconnect_lost" }
    }
    OneLineText {
        x: 30
        anchors.top: picture.bottom
        width: 260
        height: 30
        text: face.screen.emptyText
        font.pixelSize: 16
        horizontalAlignment: Text.AlignHCenter
    }
}

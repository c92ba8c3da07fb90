import QtQuick
import News.Kit
import News.Core

// One of the app's pictures to tap.
Tappable {
    id: button

    property alias name: picture.name
    property real size: 22

    objectName: name

    NamedPicture {
        id: picture

        anchors.centerIn: parent
        width: button.size
        height: button.size
    }
}

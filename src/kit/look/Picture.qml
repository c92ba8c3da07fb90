import QtQuick
import News.Kit

// A picture from the network or from a file; until it is there, or when it cannot be had, its placeholder shows.
Item {
    id: picture

    property string address
    // A file of the app's own, in place of an address.
    property alias path: stored.path
    // While it is off, the network is not asked.
    property alias fetches: stored.fetches
    property int fillMode: Image.PreserveAspectCrop
    property string placeholder: "image"
    property color ink: Colors.faintSign
    property color ground: Colors.blank
    readonly property bool loaded: image.status === Image.Ready
    readonly property bool fetching: stored.fetching
    // Its file cannot be read.
    readonly property bool failed: image.status === Image.Error

    clip: true

    PictureFile { id: stored; address: picture.address }
    Rectangle {
        anchors.fill: parent
        color: picture.ground
        visible: !picture.loaded

        Icon {
            anchors.centerIn: parent
            glyph: picture.placeholder
            size: Math.min(parent.width, parent.height) * 0.4
            color: picture.ink
        }
    }
    Image {
        id: image

        anchors.fill: parent
        source: stored.file
        // Twice the points: sharp on the phone's own scale.
        sourceSize { width: picture.width * 2; height: picture.height * 2 }
        fillMode: picture.fillMode
        asynchronous: true
        cache: stored.path === "" // a file may be written anew under its name
        autoTransform: true
        opacity: status === Image.Ready ? 1 : 0

        Behavior on opacity {
            NumberAnimation { duration: 150 }
        }
    }
}

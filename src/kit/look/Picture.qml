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
    // How many pixels a point gets at most. Two are sharp on the phone's own scale, until the picture is enlarged.
    property int density: 2
    property string placeholder: "image"
    property color ink: Colors.faintSign
    property color ground: Colors.blank
    readonly property bool loaded: image.status === Image.Ready
    readonly property bool fetching: stored.fetching
    // Its file cannot be read.
    readonly property bool failed: image.status === Image.Error

    clip: true

    PictureFile { id: stored; address: picture.address; onFileChanged: image.showFile() }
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

        // Fitted here: Qt would decode it so large that it covers its source size, a panorama into 80 MB and more.
        readonly property bool fits: picture.fillMode === Image.PreserveAspectFit
        readonly property real ratio: fits && implicitHeight > 0 ? implicitWidth / implicitHeight : 0
        // To cover its source size Qt would also enlarge it, a thin strip into gigabytes.
        property size own

        // No file is ever asked for with the bounds of another.
        function showFile() {
            source = "";
            own = stored.pixels();
            source = stored.file;
        }

        x: (picture.width - width) / 2
        y: (picture.height - height) / 2
        width: ratio > 0 ? Math.min(picture.width, picture.height * ratio) : picture.width
        height: ratio > 0 ? Math.min(picture.height, picture.width / ratio) : picture.height
        sourceSize {
            width: Math.min(picture.width * picture.density, image.own.width)
            height: Math.min(picture.height * picture.density, image.own.height)
        }
        fillMode: fits ? Image.Stretch : picture.fillMode
        asynchronous: true
        cache: stored.path === "" // a file may be written anew under its name
        autoTransform: true
        opacity: status === Image.Ready ? 1 : 0

        Behavior on opacity {
            NumberAnimation { duration: 150 }
        }
    }
}

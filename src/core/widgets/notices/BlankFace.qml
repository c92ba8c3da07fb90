import QtQuick
import News.Kit
import News.Core

// Stands where nothing is to be seen: a picture, and below it the words that say why.
Column {
    property alias picture: sign.name
    property alias text: label.text

    spacing: 20

    NamedPicture {
        id: sign

        anchors.horizontalCenter: parent.horizontalCenter
        width: 85
        height: 85
        visible: name !== ""
    }
    PlainText {
        id: label

        width: parent.width
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        color: Colors.faintText
        font.pixelSize: 16
    }
}

import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// The button below the last row.
Tappable {
    id: button

    required property UIFooterView footer

    width: 320
    height: 50
    color: Colors.ground
    pressedColor: Colors.pressed
    objectName: "load more"
    Accessible.name: footer.title
    enabled: !footer.finished
    onTapped: footer.press()

    BusyIndicator {
        x: 60
        y: 15
        width: 20
        height: 20
        padding: 0
        palette.dark: Colors.quietText
        running: button.footer.loading
        visible: running
    }
    PlainText {
        anchors.centerIn: parent
        text: button.footer.title
        color: button.footer.finished ? Colors.quietText : Colors.softText
        font.pixelSize: 15
    }
}

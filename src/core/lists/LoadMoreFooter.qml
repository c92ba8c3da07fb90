import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

// The button below the last row.
Tappable {
    id: button

    // None for a moment, when the list has removed it and the button is about to go.
    required property UIFooterView footer
    readonly property string title: footer ? footer.title : ""
    readonly property bool finished: !footer || footer.finished

    width: 320
    height: 50
    color: Colors.ground
    pressedColor: Colors.pressed
    objectName: "load more"
    Accessible.name: title
    enabled: !finished
    onTapped: footer.press()

    BusyIndicator {
        x: 60
        y: 15
        width: 20
        height: 20
        padding: 0
        palette.dark: Colors.quietText
        running: button.footer !== null && button.footer.loading
        visible: running
    }
    PlainText {
        anchors.centerIn: parent
        text: button.title
        color: button.finished ? Colors.quietText : Colors.softText
        font.pixelSize: 15
    }
}

import QtQuick
import QtQuick.Controls.Basic
import News.Core

// The button below the last row.
Rectangle {
    id: button

    required property UIFooterView footer

    width: 320
    height: 50
    color: touch.pressed && !footer.finished ? "#eceef1" : "#f4f5f7"
    objectName: "load more"
    Accessible.role: Accessible.Button
    Accessible.name: footer.title

    BusyIndicator {
        x: 60
        y: 15
        width: 20
        height: 20
        padding: 0
        palette.dark: "#8a9099"
        running: button.footer.loading
        visible: running
    }
    Text {
        id: label

        anchors.centerIn: parent
        text: button.footer.title
        color: button.footer.finished ? "#8a9099" : "#555555"
        font.pixelSize: 15
    }
    MouseArea {
        id: touch

        anchors.fill: parent
        enabled: !button.footer.finished
        onClicked: button.footer.press()
    }
}

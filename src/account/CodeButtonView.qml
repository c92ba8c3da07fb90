import QtQuick
import News.Account

// Asks for a code by message and shows the seconds until it can be asked for again.
AccountButton {
    id: view

    required property CodeButton button

    x: 0
    width: 96
    height: 30
    objectName: "code button"
    text: button.text
    enabled: button.enabled
    contentItem: Text {
        text: view.text
        color: "white"
        font.pixelSize: 13
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
}

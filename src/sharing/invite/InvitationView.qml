import QtQuick
import News.Kit
import News.Core
import News.Sharing

Rectangle {
    id: view

    required property InvitationPage controller

    color: "white"

    DownloadCode {
        x: 80
        y: bar.height + 10
        width: 160
    }
    PlainText {
        y: bar.height + 180
        width: view.width
        height: 60
        padding: 12
        topPadding: 0
        text: view.controller.caption
        color: Colors.softText
        font.pixelSize: 14
        wrapMode: Text.Wrap
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
    Rectangle {
        anchors { fill: parent; topMargin: bar.height + 240 }
        color: Colors.ground

        Hairline { color: Colors.edge }
        TargetGridView {
            y: 10
            grid: view.controller.grid
        }
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}

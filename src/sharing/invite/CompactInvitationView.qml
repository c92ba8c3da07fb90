import QtQuick
import News.Kit
import News.Core
import News.Sharing

Rectangle {
    id: view

    required property InvitationPage controller

    color: Colors.lightGround

    Flickable {
        anchors { fill: parent; topMargin: bar.height }
        contentHeight: 504
        bottomMargin: Foot.room
        flickableDirection: Flickable.VerticalFlick

        DownloadCode {
            id: code

            x: 71
            y: 20.5
            width: 178.5
        }
        PlainText {
            id: caption

            y: code.y + code.height + 19
            width: view.width
            height: 13
            text: view.controller.caption
            color: Colors.softText
            font.pixelSize: 13
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
        Hairline { y: heading.y + 9; width: heading.x - 10; color: Colors.outline }
        PlainText {
            id: heading

            x: 120
            y: caption.y + caption.height + 34
            width: 95
            height: 19
            text: "分享给好友"
            font.pixelSize: 19
            verticalAlignment: Text.AlignVCenter
        }
        Hairline { x: heading.x + heading.width + 10; y: heading.y + 9; color: Colors.outline }
        TargetGridView {
            y: heading.y + heading.height + 8 // its first row stands 13 lower
            grid: view.controller.grid
        }
    }
    CustomNavBar {
        id: bar

        nav: view.controller.nav
    }
}

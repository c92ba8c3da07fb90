import QtQuick
import News.Kit
import News.Core
import News.Profile

Rectangle {
    id: view

    required property MoreViewController controller

    color: "white"

    GroupedTableView {
        y: bar.height
        width: parent.width
        height: 455 // down to the menu's bar
        table: view.controller.tableView

        foot: Item {
            width: view.width
            height: 30

            NamedPicture { x: 94; y: 3; width: 24; height: 24; name: "icon-120" }
            PlainText {
                x: 128
                anchors.verticalCenter: parent.verticalCenter
                text: view.controller.version
                color: Colors.placeholder
                font.pixelSize: 14
            }
        }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

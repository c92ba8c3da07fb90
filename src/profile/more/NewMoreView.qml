import QtQuick
import News.Core
import News.Profile

Rectangle {
    id: view

    required property NewMoreViewController controller
    readonly property tableStyle style: controller.tableView.style

    color: "white"

    GroupedTableView {
        y: bar.height
        width: parent.width
        height: 455 // down to the menu's bar
        table: view.controller.tableView

        head: Item {
            width: view.width
            height: user.y + user.height + view.style.footerHeight

            MoreUserRow {
                id: user

                y: view.style.headerHeight
                width: parent.width
                cell: view.controller.userCell
                style: view.style
                onTapped: view.controller.chooseUser()
            }
        }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

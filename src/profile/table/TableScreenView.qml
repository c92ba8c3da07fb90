import QtQuick
import News.Core
import News.Profile

Item {
    id: view

    required property TableScreen controller

    GroupedTableView {
        anchors { fill: parent; topMargin: bar.height }
        table: view.controller.tableView
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

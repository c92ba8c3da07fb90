pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Coins

Item {
    id: view

    required property EarnAndExpensesViewController controller

    Rectangle { anchors.fill: parent; color: Colors.ground }
    RefreshListView {
        id: list

        objectName: "records"
        y: 64
        width: parent.width
        height: parent.height - 64
        refresh: view.controller.tableView
        model: view.controller.rows
        foot: PullUpFooter { controller: view.controller; list: list; showsArrow: false }

        delegate: Item {
            id: row

            required property recordsRow record

            width: ListView.view.width
            height: record.isMonth ? 36 : record.isTrade ? 70 : 44

            SectionHeader {
                visible: row.record.isMonth
                month: row.record.month
                onTapped: view.controller.expandButtonClicked(row.record.section)
            }
            EarnAndExpensesTableViewCell {
                visible: row.record.isTrade
                trade: row.record.trade
            }
            MoreTradesRow {
                visible: !row.record.isMonth && !row.record.isTrade
                complete: row.record.complete
                onTapped: view.controller.LoadedMore()
            }
        }
    }
    LoadFailure {
        anchors.fill: list
        visible: text !== ""
        text: view.controller.failure
        button: "重新加载"
        onTapped: view.controller.loadFirstMonths()
    }
    CustomNavBar { nav: view.controller.nav }
}

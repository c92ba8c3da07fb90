pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Profile

Rectangle {
    id: view

    required property MyCollectionViewController controller
    readonly property bool alone: controller.header === null

    color: "#f9f7f7"

    RefreshListView {
        id: list

        anchors { fill: parent; topMargin: view.alone ? 64 : 0 }
        objectName: "favourites"
        refresh: view.controller.tableView
        model: view.controller.rows
        head: Column {
            Repeater {
                model: view.alone ? 0 : 1
                delegate: PersonalHeaderView { header: view.controller.header }
            }
        }

        delegate: Item {
            id: row

            required property favouriteRow record

            width: list.width
            height: cell.y + cell.height

            PlainText {
                x: 12
                height: 30
                visible: row.record.opensDay
                text: row.record.day
                font.pixelSize: 13
                color: Colors.softText
                verticalAlignment: Text.AlignVCenter
            }
            CollectionCell {
                id: cell

                y: row.record.opensDay ? 30 : 0
                record: row.record.favourite
                onOpened: view.controller.pushNewsDetailViewController(record)
                onDeleted: view.controller.deleteMyCollection(record)
            }
        }
    }
    LoadingSign { anchors.fill: list; shown: view.controller.opening; patience: 200; text: "正在加载..." }
    CustomNavBar { nav: view.controller.nav; visible: view.alone }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Author

Rectangle {
    id: view

    required property CheckAuthorViewController controller

    color: Colors.lightGround
    objectName: "author page"

    Item {
        anchors { fill: parent; topMargin: bar.height }

        RefreshListView {
            anchors.fill: parent
            objectName: "items of the author"
            visible: view.controller.loaded
            refresh: view.controller.tableView
            model: view.controller.rows
            head: AuthorHeaderView { controller: view.controller }
            delegate: AuthorNewsCell {
                onTapped: view.controller.open(record)
                onPlayed: view.controller.open(record)
            }
        }
        LoadFailure {
            anchors.fill: parent
            visible: view.controller.failed
            onTapped: view.controller.refreshLoading()
        }
        LoadingSign {
            anchors.fill: parent
            text: "载入中..."
            shown: view.controller.loading
        }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Chat

// The entries to groups and service, and under their caption the people nearby.
ChatListPage {
    id: view

    required property ChatListScreen controller

    screen: controller
    delegate: Item {
        id: row

        required property chatListRow record
        readonly property bool isCaption: record.caption !== ""

        width: view.width
        height: record.frames.height

        ZVContactCellModel {
            visible: !row.isCaption
            record: row.record
            onTapped: view.controller.choose(record)
        }
        Rectangle {
            anchors.fill: parent
            visible: row.isCaption
            color: "#e3e3e3"

            OneLineText { height: parent.height; text: row.record.caption; font.pixelSize: 15 }
        }
    }
}

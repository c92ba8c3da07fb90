pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

Rectangle {
    id: view

    required property ZVGroupChatSetViewController controller

    Column {
        y: bar.height

        Repeater {
            model: view.controller.rows

            delegate: Item {
                id: cell

                required property int index
                required property groupChatSetModel record

                width: view.width
                height: 50

                OneLineText { x: 10; y: 10; width: 150; height: 30; text: cell.record.nameLable; font.pixelSize: 15 }
                RowSwitch {
                    objectName: "switch:" + cell.record.nameLable
                    x: 250
                    y: 10
                    on: cell.record.on
                    onTapped: view.controller.switchIsChanged(cell.index, !on)
                }
                Hairline { x: 10; y: cell.height - 1 }
            }
        }
    }
    ChatBar { id: bar; screen: view.controller }
}

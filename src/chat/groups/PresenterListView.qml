pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

Rectangle {
    id: view

    required property ZVPresenterListViewController controller

    RefreshListView {
        anchors { fill: parent; topMargin: bar.height }
        objectName: "hosts"
        refresh: view.controller.refresh
        model: view.controller.presenterList

        delegate: Tappable {
            id: cell

            required property groupHost record

            objectName: "host:" + record.name
            width: view.width
            height: 50
            pressedOpacity: 1
            onTapped: view.controller.choose(record)

            Picture {
                x: 5
                y: 5
                width: 40
                height: 40
                address: cell.record.icon
                placeholder: Pictures.glyph("cc_btn_card_pressed")
            }
            OneLineText { x: 50; y: 15; width: 260; text: cell.record.name; font.pixelSize: 17 }
            Hairline { x: 10; y: 48; width: 300; thickness: 0.7 }
        }
    }
    ChatBar { id: bar; screen: view.controller }
}

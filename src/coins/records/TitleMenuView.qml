pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Coins

Item {
    id: view

    required property TitleMenu controller

    Tappable {
        anchors.fill: parent
        objectName: "beside the title menu"
        color: "#99000000"
        pressedOpacity: 1
        onTapped: view.controller.toggle()
    }
    Column {
        width: parent.width

        Repeater {
            model: view.controller.rows

            delegate: PopCell {
                required property titleMenuRow record
                required property int index

                row: record
                height: view.controller.rowHeight
                onTapped: view.controller.choose(index)
            }
        }
    }
}

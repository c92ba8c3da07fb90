pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Frame

// The bar at the bottom: the main menu, or the tabs of an app without one.
Rectangle {
    id: view

    required property MenuViewController controller

    color: Colors.bar
    Foot.bar: true

    Hairline { color: Colors.edge }
    Row {
        anchors.fill: parent

        Repeater {
            model: view.controller.menus

            delegate: MenuButton {
                required property menuRecord record
                required property int index

                width: view.width / view.controller.count
                height: view.height
                objectName: "menu:" + record.title
                title: record.title
                icon: record.icon
                pointed: record.pointed
                chosen: index === view.controller.current
                onTapped: view.controller.choose(index)
            }
        }
    }
}

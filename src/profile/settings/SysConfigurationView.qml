pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Profile

Rectangle {
    id: view

    required property SysConfigurationViewController controller

    color: Colors.lightGround

    Rectangle {
        x: 10
        y: 74
        width: 300
        height: 118
        radius: 5
        border.color: Colors.edge

        Repeater {
            model: view.controller.modes

            delegate: Tappable {
                id: row

                required property string modelData
                required property int index

                y: index * height
                width: 300
                height: 39
                Accessible.role: Accessible.RadioButton
                Accessible.name: modelData
                Accessible.checked: tick.visible
                onTapped: view.controller.choose(index)

                Hairline { x: 10; width: 289; visible: row.index > 0 }
                PlainText {
                    x: 10
                    anchors.verticalCenter: parent.verticalCenter
                    text: row.modelData
                    color: "black"
                    font.pixelSize: 13
                }
                NamedPicture {
                    id: tick

                    objectName: "tick:" + row.modelData
                    x: 264
                    anchors.verticalCenter: parent.verticalCenter
                    width: 22
                    height: 22
                    name: "more-right-ico(1)"
                    color: Theme.color
                    visible: view.controller.mode === row.index || !view.controller.modeIsKnown
                }
            }
        }
    }
    CustomNavBar { nav: view.controller.nav }
}

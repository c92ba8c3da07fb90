pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Square

Item {
    id: view

    required property HDMenuView controller
    // From 0, rolled up, to 1.
    property real extent: 0

    Component.onCompleted: extent = Qt.binding(() => controller.extended ? 1 : 0)

    Behavior on extent {
        NumberAnimation { duration: view.controller.duration; easing.type: Easing.OutCubic }
    }

    Tappable {
        anchors.fill: parent
        objectName: "beside the title menu"
        color: Qt.rgba(0.03, 0.03, 0.03, 0.75)
        opacity: view.extent
        onTapped: view.controller.close()
    }
    Rectangle {
        x: 80
        width: 160
        height: view.controller.tableHeight * view.extent
        radius: 10
        opacity: 0.2 + 0.8 * view.extent

        ListView {
            anchors.fill: parent
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            model: view.controller.titles

            delegate: Tappable {
                id: row

                required property string modelData
                required property int index

                width: 160
                height: 50
                objectName: "choose " + modelData
                Accessible.name: modelData
                onTapped: view.controller.choose(index)

                Hairline { x: 15; width: row.width - 30; visible: row.index > 0 }
                PlainText {
                    anchors { fill: parent; leftMargin: 15; rightMargin: 15 }
                    text: row.modelData
                    font.pixelSize: 16
                    elide: Text.ElideRight
                    verticalAlignment: Text.AlignVCenter
                }
            }
        }
    }
}

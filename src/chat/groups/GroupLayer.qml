pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

// What lies over a group's conversation: the badge, the face of a failed join, the menu with its button.
Item {
    id: over

    required property GroupChat group
    // Where the rows end.
    required property real tableBottom

    Tappable {
        objectName: "new messages"
        x: 280
        y: over.tableBottom - 38
        width: 30
        height: 35
        visible: over.group.groupChatMessageNumer > 0
        onTapped: over.group.tableViewButtonOnClick()

        Rectangle { x: 9; y: 20; width: 12; height: 12; rotation: 45; color: count.color; antialiasing: true }
        Rectangle {
            id: count

            width: 30
            height: 30
            radius: 15
            color: Colors.link

            PlainText {
                anchors.centerIn: parent
                text: over.group.groupChatMessageNumer
                color: "white"
                font { pixelSize: 13; bold: true }
            }
        }
    }
    Rectangle {
        anchors { fill: parent; topMargin: 64 }
        visible: over.group.join.failure !== ""

        MouseArea { anchors.fill: parent; onWheel: wheel => wheel.accepted = true }
        Tappable {
            objectName: "join again"
            x: 110
            y: over.height - 400
            width: 100
            height: 100
            onTapped: over.group.join.getGroupSquareid()

            NamedPicture { anchors { fill: parent; margins: 10 } name: "nobconnect_lost" }
        }
        PlainText {
            x: 60
            y: over.height - 300
            width: 200
            height: 60
            text: over.group.join.failure
            font.pixelSize: 16
            wrapMode: Text.Wrap
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
    }
    Tappable {
        objectName: "group menu"
        x: 240
        y: 10
        width: 80
        height: 54
        onTapped: over.group.groupChatSetBtn()

        NamedPicture { x: 40; y: 17; width: 30; height: 30; name: "setMu" }
    }
    MouseArea {
        anchors.fill: parent
        visible: over.group.menu.length > 0
        onClicked: over.group.groupChatSetBtn()

        Rectangle { x: 274; y: 67; width: 12; height: 12; rotation: 45; color: box.color; antialiasing: true }
        Rectangle {
            id: box

            x: 315 - width
            y: 72
            width: 130
            height: items.height
            radius: 6
            color: "#3a3f45"

            Column {
                id: items

                Repeater {
                    model: over.group.menu

                    delegate: Tappable {
                        id: item

                        required property int index
                        required property string modelData

                        objectName: "item:" + modelData.trim()
                        width: box.width
                        height: 42
                        onTapped: over.group.groupChatBtnClick(modelData)

                        Hairline { x: 10; width: item.width - 20; visible: item.index > 0; color: Colors.signOnBlack }
                        PlainText { anchors.centerIn: parent; text: item.modelData; color: "white"; font.pixelSize: 16 }
                    }
                }
            }
        }
    }
}

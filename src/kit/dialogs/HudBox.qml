import QtQuick
import QtQuick.Controls.Basic
import News.Kit

// The usual look of a message or a waiting sign: a dark box in the middle.
Item {
    id: place

    required property Hud hud

    Rectangle { anchors.fill: parent; color: "#33000000"; visible: place.hud.dimmed }
    MouseArea {
        anchors.fill: parent
        enabled: place.hud.holding
        visible: enabled
        onPressed: mouse => {
            mouse.accepted = place.hud.holdsTapAt(Qt.point(mouse.x, mouse.y));
            if (!mouse.accepted) place.hud.left();
        }
    }
    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        y: (parent.height - height) / 2 + place.hud.offsetY
        width: Math.max(column.width + 36, place.hud.minimumSize.width)
        height: Math.max(column.height + 28, place.hud.minimumSize.height)
        radius: 10
        color: Colors.toast
        opacity: 0

        Component.onCompleted: opacity = 1
        Behavior on opacity {
            NumberAnimation { duration: 150 }
        }

        Column {
            id: column

            anchors.centerIn: parent
            spacing: 10

            BusyIndicator {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 37
                height: 37
                visible: place.hud.waiting
                running: visible
                palette.dark: "white"
            }
            PlainText {
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(implicitWidth, 240)
                visible: text !== ""
                text: place.hud.text
                color: "white"
                font.pixelSize: place.hud.fontSize
                wrapMode: Text.Wrap
                maximumLineCount: 18
                elide: Text.ElideRight
                horizontalAlignment: Text.AlignHCenter
            }
        }
    }
}

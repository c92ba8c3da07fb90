import QtQuick
import News.Kit
import News.Core
import News.Coins

// One task: its picture, its title on a dark bar, and a mark while it is new.
Item {
    id: cell

    required property earnTile record

    signal tapped

    PleaseLookTile { x: 5; y: 20; visible: cell.record.isLast }
    Tappable {
        objectName: "task:" + cell.record.title
        x: 5
        y: 20
        width: 100
        height: 100
        visible: !cell.record.isLast
        Accessible.name: cell.record.title
        onTapped: cell.tapped()

        Picture { anchors.fill: parent; path: cell.record.picture; placeholder: "casino" }
        Rectangle {
            y: 85
            width: 100
            height: 15
            color: Colors.shade

            PlainText {
                anchors.verticalCenter: parent.verticalCenter
                x: 5
                width: 90
                text: cell.record.title
                color: "white"
                elide: Text.ElideRight
                maximumLineCount: 1
                horizontalAlignment: Text.AlignLeft
                font.pixelSize: 12
            }
        }
        Rectangle {
            objectName: "new:" + cell.record.title
            x: 63
            width: 40
            height: 20
            radius: 10
            color: Colors.warning
            visible: cell.record.isNew

            PlainText {
                anchors.centerIn: parent
                text: "NEW"
                color: "white"
                font { pixelSize: 11; bold: true }
            }
        }
    }
}

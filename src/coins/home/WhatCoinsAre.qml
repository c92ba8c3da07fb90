import QtQuick
import News.Kit
import News.Core

// The platform's page about coins, and the way to where they can be spent.
Item {
    id: face

    required property WebPage page
    required property bool failed
    required property color tint

    signal pageWanted
    signal shoppingWanted

    width: 320

    Rectangle {
        x: 20
        y: 5
        width: 280
        height: face.height - 50
        radius: 3
        border.color: "#d4d4d4"

        // At even places, which are whole pixels on a phone shown larger by half: the page stays sharp.
        ViewHost {
            x: 2
            y: 1
            width: parent.width - 4
            height: parent.height - 2 - parent.height % 2
            objectName: "what coins are"
            controller: face.page
        }
        LoadFailure {
            anchors { fill: parent; margins: 2 }
            visible: face.failed
            onTapped: face.pageWanted()
        }
    }
    // It reaches to the foot of the screen, so that the audio bar sits on it.
    Item {
        y: face.height - 45
        width: parent.width
        height: 61
        Foot.bar: true

        PlainText {
            x: 5
            y: shop.y
            width: 100
            height: shop.height
            text: "用金币在"
            font.pixelSize: 14
            horizontalAlignment: Text.AlignRight
            verticalAlignment: Text.AlignVCenter
        }
        Tappable {
            id: shop

            x: 110
            y: 5
            width: 100
            height: 30
            radius: 3
            color: face.tint
            Accessible.name: label.text
            onTapped: face.shoppingWanted()

            PlainText {
                id: label

                anchors.centerIn: parent
                text: "厂家直营"
                color: "white"
                font.pixelSize: 15
            }
        }
        PlainText {
            x: 215
            y: shop.y
            width: 100
            height: shop.height
            text: "淘好产品!"
            font.pixelSize: 14
            verticalAlignment: Text.AlignVCenter
        }
    }
}

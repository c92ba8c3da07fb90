import QtQuick
import News.Kit
import News.Sharing

Rectangle {
    id: face

    required property TargetSheet sheet

    width: 320
    height: sheet.faceHeight
    color: Colors.ground
    Foot.bar: true

    // Its shadow on the screen below.
    Rectangle {
        y: -height
        width: face.width
        height: 8
        gradient: Gradient {
            GradientStop { position: 0; color: "transparent" }
            GradientStop { position: 1; color: "#18000000" }
        }
    }
    Hairline { color: Colors.outline }
    PlainText {
        x: 15
        y: 9
        height: 17
        text: face.sheet.title
        color: "black"
        font.pixelSize: 17
        verticalAlignment: Text.AlignVCenter
    }
    Hairline { y: 35; color: Colors.edge }
    TargetGridView {
        y: 36
        grid: face.sheet.grid
    }
    Tappable {
        objectName: "share:取消"
        Accessible.name: label.text
        x: 100.5
        y: face.height - 8 - height
        width: 103.5
        height: 35.5
        radius: 5
        color: "white"
        pressedColor: Colors.pressed
        onTapped: face.sheet.shareAppCancelClick()

        Rectangle {
            anchors.fill: parent
            radius: 5
            color: "transparent"
            border.color: Colors.outline
        }
        PlainText {
            id: label

            anchors.centerIn: parent
            text: "取消"
            font.pixelSize: 17
        }
    }
}

import QtQuick
import News.Kit

// Ends the trades of the open month: asks for more, or says that there are none.
Tappable {
    id: row

    required property bool complete

    width: 320
    height: 44
    enabled: !complete
    color: "white"
    pressedColor: Colors.pressed
    objectName: "more trades"
    Accessible.name: label.text

    PlainText {
        id: label

        anchors.centerIn: parent
        text: row.complete ? "没有更多记录" : "查看更多记录"
        color: row.complete ? Colors.text : Colors.link
        opacity: row.complete ? 0.6 : 1
        font.pixelSize: 14
    }
    Hairline { y: parent.height - 1 }
}

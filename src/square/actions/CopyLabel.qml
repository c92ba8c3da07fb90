import QtQuick
import News.Kit
import News.Square

// Offers to copy the post that was pressed. It places itself in the view of its screen.
Tappable {
    id: label

    required property PostActions actions

    x: (parent.width - width) / 2
    y: parent.height / 2 - 50
    width: 150
    height: 20
    visible: actions.copyLabelShown
    color: Qt.rgba(0.18, 0.21, 0.22, 1)
    Accessible.name: words.text
    onTapped: actions.clickOK()

    PlainText {
        id: words

        x: 6
        anchors.verticalCenter: parent.verticalCenter
        text: "复制"
        color: "white"
        font.pixelSize: 15
    }
}

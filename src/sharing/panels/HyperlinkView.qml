import QtQuick
import News.Kit
import News.Sharing

// The words end at the right edge.
Tappable {
    id: view

    required property HFHyperlinksButton link
    property alias textColor: label.color
    property alias textFont: label.font

    objectName: "top link"
    Accessible.name: link.text
    Accessible.role: Accessible.Link
    visible: !link.hidden
    onTapped: link.press()

    PlainText {
        id: label

        anchors.fill: parent
        text: view.link.text
        maximumLineCount: 1
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignRight
        verticalAlignment: Text.AlignVCenter
    }
}

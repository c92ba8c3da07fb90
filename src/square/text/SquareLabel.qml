import QtQuick
import News.Kit
import News.Core
import News.Square

// A text of the square, as large as it was measured. It opens nothing itself: it tells of a tap on a link, of a tap
// beside the links (`tapped`) and of a press of one second anywhere (`pressAndHold`).
Tappable {
    id: area

    required property richText content

    signal linkTapped(richLink link)

    width: label.width
    height: label.height
    pressedOpacity: 1
    pressAndHoldInterval: 1000
    Accessible.role: Accessible.StaticText
    Accessible.name: label.text

    HDOHAttributedLabel {
        id: label

        content: area.content
        opensPages: false
        pressAndHoldInterval: area.pressAndHoldInterval
        onLinkTapped: link => area.linkTapped(link)
    }
}

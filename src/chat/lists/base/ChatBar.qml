import QtQuick
import News.Kit
import News.Core
import News.Chat

// The bar of a chat screen, status bar included.
Rectangle {
    id: bar

    required property ZVNaviBootViewController screen
    readonly property chatBarLook look: screen.naviBarView

    width: 320
    height: look.shown ? 64 : 0
    visible: look.shown
    color: look.color

    OneLineText {
        objectName: "title"
        x: bar.look.titleFrame.x
        y: bar.look.titleFrame.y
        width: bar.look.titleFrame.width
        height: bar.look.titleFrame.height
        text: bar.screen.title
        color: bar.look.titleColor
        font.pixelSize: bar.look.titleSize
        horizontalAlignment: Text.AlignHCenter
    }
    Tappable {
        objectName: "back"
        width: 85
        height: bar.height
        visible: bar.look.hasBack
        onTapped: bar.screen.backAction()

        NamedPicture { x: 12; y: 30; width: 23; height: 25; name: "nob-fanhuinew" }
    }
}

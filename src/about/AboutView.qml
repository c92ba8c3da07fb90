import QtQuick
import News.Kit
import News.Core
import News.About

Rectangle {
    id: view

    required property AboutScreen controller

    objectName: "about page"
    color: Colors.lightGround

    Rectangle {
        id: icon

        anchors.horizontalCenter: parent.horizontalCenter
        y: bar.height + 22
        width: 57
        height: 57
        radius: 13
        color: Theme.color

        NamedPicture { anchors { fill: parent; margins: 10 } name: "icon-114" }
    }
    PlainText {
        id: version

        anchors { top: icon.bottom; topMargin: 10; horizontalCenter: parent.horizontalCenter }
        height: 30
        text: view.controller.version
        color: Colors.placeholder
        font.pixelSize: 14
        verticalAlignment: Text.AlignVCenter
    }
    FramedPanel {
        anchors { top: version.bottom; topMargin: 20 }
        height: 89

        AboutEntry { y: 4; text: "意见反馈"; onTapped: view.controller.tapFeedback() }
        Hairline { y: 44 }
        AboutEntry { y: 46; text: "发布者信息"; onTapped: view.controller.tapPublisher() }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

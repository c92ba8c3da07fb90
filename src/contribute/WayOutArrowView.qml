import QtQuick
import News.Kit
import News.Core
import News.Contribute

Tappable {
    id: view

    required property WayOutArrow controller

    objectName: "back"
    onTapped: controller.tapped()

    // The arrow is white, and so are most pages.
    Rectangle {
        anchors { fill: parent; margins: 9 }
        radius: width / 2
        color: Theme.color

        NamedPicture {
            anchors { fill: parent; margins: 8 }
            name: "top-fanhuinew"
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Profile

// Photo, name, sex and signature, with the pen and the two tabs.
Rectangle {
    id: view

    required property PersonalHeader header

    width: 320
    height: 168
    objectName: "personal header"
    color: Qt.tint(Theme.color, "#dcffffff")

    Rectangle { y: view.height - 60; width: view.width; height: 60; color: Qt.darker(Theme.color, 1.15) }
    Tappable {
        id: photo

        x: view.header.loggedIn ? 30 : (view.width - width) / 2
        y: 24
        width: 68
        height: 68
        objectName: view.header.loggedIn ? "own photo" : "nobody"
        Accessible.name: view.header.loggedIn ? "个人主页" : "登录"
        pressedOpacity: 1
        onTapped: view.header.loggedIn ? view.header.photoTapped() : view.header.nobodyTapped()

        RowPhoto {
            anchors.fill: parent
            address: view.header.photo
            placeholder: view.header.loggedIn ? "touxiang_ico" : "weidonglu_touxiang"
            ground: view.color
        }
        Rectangle {
            anchors { fill: parent; margins: -1 }
            radius: width / 2
            color: "transparent"
            border { width: 2; color: "white" }
        }
    }
    Item {
        x: photo.x + photo.width + 22
        y: photo.y + photo.height / 2
        visible: view.header.loggedIn

        PlainText {
            id: name

            y: -height - 5
            width: Math.min(implicitWidth, 170)
            text: view.header.name
            elide: Text.ElideRight
            font.pixelSize: 15
            color: "#232323"
        }
        NamedPicture {
            x: name.width + 5
            anchors.verticalCenter: name.verticalCenter
            width: 15
            height: 15
            name: view.header.sexPicture
            objectName: "sex:" + view.header.sexPicture
        }
        PlainText {
            width: 190
            text: view.header.signature
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignLeft
            font.pixelSize: 15
            color: "black"
        }
    }
    Tappable {
        x: view.width - width
        width: 54
        height: 40
        objectName: "edit profile"
        Accessible.name: "编辑资料"
        onTapped: view.header.editorTapped()

        NamedPicture { x: 17; y: 15; width: 20; height: 20; name: "bianji_ico" }
    }
    PersonalTab {
        x: 33
        y: view.height - 45
        objectName: "comments tab"
        title: view.header.commentTab
        chosen: !view.header.showsFavourites
        onTapped: view.header.commentTapped()
    }
    PersonalTab {
        x: view.width - 143
        y: view.height - 45
        objectName: "favourites tab"
        title: view.header.collectTab
        chosen: view.header.showsFavourites
        onTapped: view.header.collectTapped()
    }
}

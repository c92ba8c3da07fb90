pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Square

Rectangle {
    id: view

    required property HDPublishViewController controller

    objectName: "publish screen"
    color: "#f5f5f5"

    KeyFence {
        inFront: view.controller.appeared

        Flickable {
            id: area

            x: 10
            y: bar.height + 10
            width: view.width - 20
            height: view.height - bar.height - 70
            contentHeight: view.height - bar.height
            clip: true
            onDragStarted: view.controller.closekeyboard()

            MouseArea {
                width: area.width
                height: area.contentHeight
                onClicked: view.controller.closekeyboard()
            }
            Rectangle {
                id: field

                x: 4
                y: 10
                width: 290
                height: view.controller.inputView.height
                color: "white"

                ViewHost {
                    anchors.fill: parent
                    controller: view.controller.inputView
                }
            }
            // A line below the text, with its ends turned up.
            Item {
                id: underline

                y: field.y + field.height - 4
                width: area.width
                height: 10

                Hairline { y: 5; color: Colors.warning }
                Hairline { vertical: true; height: 5; color: Colors.warning }
                Hairline { vertical: true; x: underline.width - 1; height: 5; color: Colors.warning }
            }
            Rectangle {
                y: underline.y + underline.height + 17
                width: area.width
                height: view.controller.photoScrollViewHight
                radius: 3
                color: "#ebecec"

                Repeater {
                    model: view.controller.photos

                    delegate: Tappable {
                        id: tile

                        required property chosenPhoto record
                        required property int index
                        readonly property rect place: view.controller.photoTile(index)

                        x: place.x
                        y: place.y
                        width: place.width
                        height: place.height
                        pressedOpacity: 0.8
                        Accessible.name: "已选照片" + (index + 1)
                        onTapped: view.controller.clickPhoto(index)

                        Picture { anchors.fill: parent; path: tile.record.image }
                    }
                }
                PictureButton {
                    readonly property rect place: view.controller.addTile

                    x: place.x
                    y: place.y
                    width: place.width
                    height: place.height
                    visible: width > 0
                    color: Colors.lightGround
                    size: 44
                    name: "bg_add_pic"
                    Accessible.name: "添加照片"
                    onTapped: view.controller.pushToShareImage()
                }
            }
        }
        CustomNavBar {
            id: bar

            nav: view.controller.nav
        }
    }
}

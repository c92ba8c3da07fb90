import QtQuick
import News.Kit
import News.Core

// The comment bar's face: the place line, and the strip with the field and its buttons.
Item {
    id: view

    required property InputBoxView controller

    objectName: "comment bar"

    transform: Translate { id: slide }

    NumberAnimation { id: sliding; target: slide; property: "y"; to: 0; duration: 250 }

    Connections {
        target: view.controller

        function onMoved(distance: real) {
            if (distance === 0) return;
            sliding.from = slide.y + distance;
            sliding.restart();
        }
    }

    Rectangle {
        id: place

        y: view.controller.locationView.shown ? -height : 0
        width: parent.width
        height: 20
        visible: y < 0
        color: Colors.lightGround

        Behavior on y {
            NumberAnimation { duration: 250 }
        }
        NamedPicture { x: 5; y: 3.25; width: 13.5; height: 13.5; name: "InputText_location-ico" }
        PlainText {
            x: 23.5
            width: parent.width - x - 8
            height: parent.height
            text: view.controller.locationView.text
            color: Colors.placeholder
            font.pixelSize: 9
            elide: Text.ElideRight
            verticalAlignment: Text.AlignVCenter
        }
    }
    Rectangle {
        id: strip

        y: view.controller.stripTop
        width: parent.width
        height: parent.height - y
        color: Colors.bar
        Foot.bar: true

        // Nothing shows through under a bar that is on its way down.
        Rectangle { y: parent.height; width: parent.width; height: Math.max(0, -slide.y); color: parent.color }
        Hairline { thickness: 0.5; color: Colors.outline }

        Rectangle {
            x: view.controller.inputTextBg.frame.x
            y: view.controller.inputTextBg.frame.y
            width: view.controller.inputTextBg.frame.width
            height: view.controller.inputTextBg.frame.height
            radius: 5
            color: "white"
            border.color: view.controller.field.editing ? "#a9c3e6" : Colors.outline

            ViewHost { anchors.fill: parent; controller: view.controller.field }
        }
        InputBarButton {
            id: count

            objectName: "comment count"
            part: view.controller.commentBut

            PlainText {
                anchors { fill: parent; topMargin: 2; rightMargin: 6 }
                text: count.title
                color: Colors.link
                font.pixelSize: 14
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 9
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
        }
        InputBarButton {
            objectName: "comments"
            part: view.controller.imageV
            picture: "ping_lun_1"
            pictureSize: 10
        }
        InputBarButton {
            objectName: "share"
            part: view.controller.shareBtn
            picture: "NewsDetail_share-ico"
            pictureSize: 21
            pictureX: 3
        }
        InputBarButton {
            objectName: "more"
            part: view.controller.moreBtn
            picture: "NewsDetail_more-ico"
            pictureX: 0
        }
        InputBarButton {
            objectName: "emoticons"
            part: view.controller.expressionBtn
            picture: "InputText_expression-ico"
            pictureSize: 25
            pictureX: 5
        }
        InputBarButton {
            objectName: "place"
            part: view.controller.locationBtn
            picture: "fact_location-ico"
            pictureSize: 25
        }
        InputBarButton {
            objectName: "send"
            part: view.controller.sendBtn
            picture: "InputText_revocation-ico"
            pictureSize: 28
        }
    }
}

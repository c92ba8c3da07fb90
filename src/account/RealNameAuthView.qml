import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.Account

Rectangle {
    id: view

    required property ZVRealNameAuthViewController controller

    component BarButton: AbstractButton {
        id: button

        property string glyph

        width: 50
        height: 44
        focusPolicy: Qt.NoFocus
        contentItem: Icon {
            glyph: button.glyph
            size: 18
            color: "white"
            opacity: button.pressed ? 0.5 : 1
        }
    }

    color: Theme.color

    ViewHost {
        y: 20
        width: 320
        height: view.height - 20
        objectName: "certification page"
        controller: view.controller.webView
    }
    Rectangle {
        y: view.height - height
        width: 320
        height: 44
        color: "#e6303338"

        MouseArea { anchors.fill: parent }
        AbstractButton {
            id: done

            x: 10
            y: 7
            width: 50
            height: 30
            text: "完成"
            focusPolicy: Qt.NoFocus
            background: Rectangle { radius: 5; color: done.pressed ? "#6b7480" : "#4b525b" }
            contentItem: Text {
                text: done.text
                color: "white"
                font.pixelSize: 14
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
            }
            onClicked: view.controller.finishBtnClicked()
        }
        BarButton {
            x: 210
            objectName: "page back"
            glyph: "arrow_back_ios_new"
            visible: view.controller.webView.canGoBack
            onClicked: view.controller.goBack()
        }
        BarButton {
            x: 260
            objectName: "page forward"
            glyph: "arrow_forward_ios"
            visible: view.controller.webView.canGoForward
            onClicked: view.controller.goForward()
        }
    }
}

import QtQuick
import News.Kit
import News.Core
import News.Account

Rectangle {
    id: view

    required property ZVRealNameAuthViewController controller

    component Arrow: FormControl {
        id: arrow

        property string glyph

        width: 50
        height: 44
        contentItem: Icon {
            glyph: arrow.glyph
            size: 18
            color: Theme.color
            opacity: arrow.pressed ? 0.5 : 1
        }
    }

    color: Theme.color
    palette.highlight: Theme.color

    KeyFence {
        inFront: view.controller.appeared

        ViewHost {
            y: 20
            width: 320
            height: view.height - y
            objectName: "certification page"
            controller: view.controller.webView
        }
        Rectangle {
            y: view.height - height
            width: 320
            height: 44
            color: Qt.alpha(Colors.ground, 0.95)

            MouseArea { anchors.fill: parent }
            Hairline { color: Colors.edge }
            FormButton {
                x: 10
                y: 7
                width: 50
                height: 30
                text: "完成"
                font.pixelSize: 14
                onClicked: view.controller.finishBtnClicked()
            }
            Arrow {
                x: 210
                glyph: "arrow_back_ios_new"
                visible: view.controller.webView.canGoBack
                Accessible.name: "后退"
                onClicked: view.controller.goBack()
            }
            Arrow {
                x: 260
                glyph: "arrow_forward_ios"
                visible: view.controller.webView.canGoForward
                Accessible.name: "前进"
                onClicked: view.controller.goForward()
            }
        }
    }
}

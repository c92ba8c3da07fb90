pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

Rectangle {
    id: view

    required property WebScreen controller
    readonly property int bar: controller.bar
    readonly property int lineHeight: controller.progressLine ? 3 : 0

    color: controller.color // behind the status bar
    palette.highlight: controller.color

    KeyFence {
        inFront: view.controller.appeared

        Rectangle {
            id: area

            anchors {
                fill: parent
                topMargin: view.bar === WebBar.Top ? 64 : 20
                bottomMargin: view.bar === WebBar.Bottom ? 44 : view.controller.bottomRoom
            }
            color: "white"

            ViewHost {
                anchors.fill: parent
                objectName: view.controller.pageName
                controller: view.controller.page
            }
        }
        Repeater {
            model: view.bar === WebBar.Top ? 1 : 0

            delegate: CustomNavBar { nav: view.controller.nav }
        }
        PageProgressLine {
            y: area.y - height
            height: view.lineHeight
            page: view.controller.page
        }
        LoadFailure {
            anchors.fill: area
            visible: view.controller.failed
            enabled: !view.controller.waiting
            text: view.controller.failureText
            button: view.controller.failureButton
            onTapped: view.controller.retry()
        }
        LoadingSign {
            anchors.fill: area
            text: view.controller.waitingText
            shown: view.controller.waiting
        }
        Repeater {
            model: view.bar === WebBar.Bottom ? 1 : 0

            delegate: WebToolBar {
                y: view.height - height
                page: view.controller.page
                closable: true
                onBack: view.controller.stepBack()
                onForward: view.controller.stepForward()
                onDone: view.controller.close()
            }
        }
        Repeater {
            model: view.bar === WebBar.DoneFirst ? 1 : 0

            delegate: WebDoneBar {
                y: view.height - height
                screen: view.controller
            }
        }
    }
}

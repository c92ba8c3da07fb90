pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core

// Lies over the bottom of a page: done, and the ways back and forward that there are.
Rectangle {
    id: bar

    required property WebScreen screen

    component Arrow: FormControl {
        id: arrow

        property string glyph

        width: 50
        height: 44
        contentItem: Icon {
            glyph: arrow.glyph
            size: 18
            color: bar.screen.color
            opacity: arrow.pressed ? 0.5 : 1
        }
    }

    width: 320
    height: 44
    color: Qt.alpha(Colors.ground, 0.95)
    Foot.bar: true

    MouseArea { anchors.fill: parent }
    Hairline { color: Colors.edge }
    FormButton {
        x: 10
        y: 7
        width: 50
        height: 30
        text: "完成"
        font.pixelSize: 14
        onClicked: bar.screen.close()
    }
    Arrow {
        x: 210
        glyph: "arrow_back_ios_new"
        visible: bar.screen.page.canGoBack
        Accessible.name: "后退"
        onClicked: bar.screen.stepBack()
    }
    Arrow {
        x: 260
        glyph: "arrow_forward_ios"
        visible: bar.screen.page.canGoForward
        Accessible.name: "前进"
        onClicked: bar.screen.stepForward()
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Pay

Rectangle {
    id: view

    required property PayRequestViewController controller

    color: "white"

    NamedPicture {
        x: (view.width - width) / 2
        y: 80
        width: 100
        height: 100
        name: view.controller.paid ? "wd-successwd" : "wd-failure"
    }
    PlainText {
        x: (view.width - width) / 2
        y: 190
        width: 120
        height: 40
        visible: view.controller.paid
        text: "付款成功"
        font { pixelSize: 14; bold: true }
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
    }
    ResultWords {
        x: 20
        y: 260
        width: view.width - 40
        height: 80
        visible: !view.controller.paid
        text: view.controller.message
        horizontalAlignment: Text.AlignHCenter
    }
    Repeater {
        model: view.controller.paid ? view.controller.values : []

        delegate: Item {
            id: row

            required property string modelData
            required property int index

            x: (view.width - 300) / 2
            y: 250 + 50 * index

            ResultWords {
                width: 146
                text: view.controller.captions[row.index]
                horizontalAlignment: Text.AlignRight
            }
            ResultWords {
                x: 154
                width: 146
                text: row.modelData
            }
        }
    }
    ResultWords {
        x: (view.width - width) / 2
        y: 410
        text: view.controller.countLabel
    }
    CustomNavBar { nav: view.controller.nav }
}

pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.About

Rectangle {
    id: view

    required property PublisherInformationViewController controller
    readonly property publisherInfoRecord info: controller.publisherInfo

    objectName: "publisher page"
    color: Colors.lightGround

    Flickable {
        id: scrolled

        anchors { fill: parent; topMargin: bar.height }
        contentHeight: contacts.y + contacts.height + 49
        flickableDirection: Flickable.VerticalFlick
        clip: true
        visible: view.controller.drawn

        Picture {
            objectName: "logo"
            x: 15
            y: 10
            width: 40
            height: 40
            address: view.controller.logoAddress
            placeholder: Pictures.glyph("Publish-Default-Avatar")
        }
        PublisherText {
            x: 63
            y: 35
            width: 257
            height: 15
            text: view.info.Name
            font.pixelSize: 12
            maximumLineCount: 1
            elide: Text.ElideRight
        }
        FramedPanel {
            id: introduction

            objectName: "introduction"
            y: 62.5
            height: Math.max(heading.height, description.height) + 20

            PublisherText { id: heading; x: 10; y: 10; text: "发布者简介:" }
            PublisherText { id: description; x: 17 + heading.width; y: 10; width: parent.width - x; text: view.info.Description }
        }
        FramedPanel {
            id: contacts

            objectName: "contacts"
            anchors { top: introduction.bottom; topMargin: 10.5 }
            height: 117.5

            Repeater {
                model: ["联系电话：" + view.info.CompanyPhone, "地址：" + view.info.Address, "网址：" + view.info.HomePage]

                delegate: PublisherText {
                    required property string modelData
                    required property int index

                    x: 10
                    y: index * 38.5
                    width: 286
                    height: 38.5
                    text: modelData
                    maximumLineCount: 1
                    elide: Text.ElideRight

                    Hairline { x: -10; width: contacts.width; visible: parent.y > 0 }
                }
            }
        }
    }
    WheelScroller { anchors.fill: scrolled; list: scrolled }
    LoadFailure {
        anchors.fill: scrolled
        visible: view.controller.failed
        onTapped: view.controller.lookUp()
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

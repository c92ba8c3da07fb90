import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core
import News.About

Rectangle {
    id: view

    required property ZVPublisherInformationViewController controller
    readonly property publisherCard card: controller.card

    objectName: "publisher card"
    color: Colors.lightGround

    Flickable {
        id: scrolled

        anchors { fill: parent; topMargin: bar.height }
        contentHeight: view.card.contentHeight
        bottomMargin: Foot.room
        clip: true
        visible: view.controller.drawn

        ScrollIndicator.vertical: ScrollIndicator {}

        Picture {
            objectName: "logo"
            x: 18
            y: 10
            width: 50
            height: 50
            address: view.card.logoAddress
            placeholder: Pictures.glyph("ZVPI_defaultHeader")
        }
        PublisherText {
            x: 78
            y: 15
            width: view.width - 90
            height: 50
            text: view.card.name
            font { pixelSize: 15; bold: true }
            elide: Text.ElideRight
        }
        Rectangle {
            y: 72.5
            width: view.width
            height: view.card.introductionHeight
            color: "white"

            PublisherText { x: 18; y: 10; text: "简介"; font.bold: true }
            Tappable {
                objectName: "introduction"
                x: 78
                y: 10
                width: view.width - 87
                height: Math.max(20, introduction.height)
                enabled: view.card.hasDetail
                onTapped: view.controller.clickContent()

                PublisherText { id: introduction; width: view.width - 110; text: view.card.introduction }
                NamedPicture {
                    objectName: "detail arrow"
                    x: introduction.width + 5
                    width: 18
                    height: 15
                    name: "gp-goFarwod"
                    opacity: 0.5
                    visible: view.card.hasDetail
                }
            }
        }
        PublisherContacts { y: view.card.contactTop; width: view.width; controller: view.controller }
    }
    WheelScroller { anchors.fill: scrolled; list: scrolled }
    LoadFailure {
        anchors.fill: scrolled
        visible: !view.controller.drawn && !sign.shown
        onTapped: view.controller.initZVPublisherInfo()
    }
    Rectangle { anchors.fill: scrolled; color: "#33000000"; visible: sign.shown }
    LoadingSign { id: sign; anchors.fill: scrolled; text: view.controller.waitingText; shown: text !== "" }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

import QtQuick
import News.Kit
import News.About

// The card's panel with numbers, address and home page.
Rectangle {
    id: panel

    required property ZVPublisherInformationViewController controller
    readonly property publisherCard card: controller.card
    readonly property real textWidth: width - 90

    height: card.contactHeight
    color: "white"

    PublisherText { x: 18; height: 40; text: "电话"; font.bold: true }
    Tappable {
        objectName: "company phone"
        x: 78
        width: panel.textWidth
        height: 40
        visible: panel.card.callString !== ""
        onTapped: panel.controller.clickCall()

        PublisherText { anchors.fill: parent; text: panel.card.callString; maximumLineCount: 1; elide: Text.ElideRight }
    }
    Hairline { y: 40 }

    PublisherText { x: 18; y: numbers.visible ? numbers.height / 2 + 25 : 40; height: 40; text: "客服"; font.bold: true }
    Tappable {
        id: numbers

        objectName: "service numbers"
        x: 78
        y: 45
        width: panel.textWidth
        height: panel.card.kefufloat
        visible: panel.card.kefuStr !== ""
        onTapped: panel.controller.clickToCall(mouseY)

        PublisherText { anchors.fill: parent; text: panel.card.kefuStr }
    }
    Hairline { y: numbers.height + 50 }

    PublisherText { x: 18; y: address.y; height: 45; text: "地址"; font.bold: true }
    PublisherText {
        id: address

        x: 78
        y: numbers.height + 55
        width: panel.textWidth
        height: panel.card.addHight
        text: panel.card.address
    }
    Hairline { id: lastLine; y: address.y + address.height + 5 }

    PublisherText { x: 18; y: lastLine.y; height: 40; text: "网址"; font.bold: true }
    Tappable {
        objectName: "home page"
        x: 78
        y: lastLine.y + 5
        width: panel.textWidth
        height: panel.card.interHight
        visible: panel.card.interString !== ""
        onTapped: panel.controller.clickurl1()
        onDoubleClicked: mouse => mouse.accepted = true // opens one page

        PublisherText { anchors.fill: parent; text: panel.card.interString; color: "#1c86ee"; font.underline: true }
    }
}

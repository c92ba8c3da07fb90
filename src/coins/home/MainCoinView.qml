import QtQuick
import News.Core
import News.Coins

// The figures above, what coins are or how they are earned below. The two other pages lie over this view.
Rectangle {
    id: view

    required property MainCoinController controller

    color: "white"
    objectName: "coin home"

    Item {
        id: area

        y: bar.height
        width: parent.width
        height: parent.height - y

        MainCellView {
            cell: view.controller.cell
            tint: view.controller.tint
            running: view.controller.onDisplay
        }
        CoinSegments {
            x: 20
            y: 163
            tint: view.controller.tint
            current: view.controller.segment
            marked: view.controller.newItems
            onChosen: item => view.controller.segmentClick(item)
        }
        WhatCoinsAre {
            y: 200
            height: view.controller.pageHeight
            visible: view.controller.explains
            page: view.controller.page
            failed: view.controller.pageFailed
            tint: view.controller.tint
            onPageWanted: view.controller.reloadPage()
            onShoppingWanted: view.controller.toShopping()
        }
        CoinsFailure {
            anchors.fill: parent
            visible: view.controller.failed
            onReloadWanted: view.controller.reloadSelfView()
        }
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}

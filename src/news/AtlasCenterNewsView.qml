pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.News

Rectangle {
    id: view

    required property AtlasCenterNewsViewController controller
    readonly property RefreshList refresh: controller.tableView

    color: "#eef0f2"

    Flickable {
        id: wall

        // Only what is near the window is built; it counts in steps, so that most frames change nothing.
        readonly property real top: Math.floor((contentY - banner.height) / 120) * 120 - 200
        readonly property real bottom: top + height + 520

        anchors.fill: parent
        clip: true
        boundsBehavior: Flickable.DragOverBounds
        flickableDirection: Flickable.VerticalFlick
        contentHeight: Math.max(tiles.y + tiles.height + footer.height, height)
        onContentYChanged: view.controller.scrolled(contentY - originY, contentHeight, height)
        onMovementEnded: if (contentY > 0 && atYEnd && footer.active) view.refresh.startUpLoading()

        RefreshHeader { header: view.refresh.header; list: wall }
        HeadlineBannerView {
            id: banner

            banner: view.controller.banner
            onChosen: index => view.controller.openHeadline(index)
        }
        Item {
            id: tiles

            y: banner.height
            width: parent.width
            height: view.controller.tilesHeight

            Repeater {
                model: view.controller.tiles

                delegate: Loader {
                    id: place

                    required property waterfallTile record
                    required property int index

                    x: record.place.x
                    y: record.place.y
                    active: y < wall.bottom && y + record.place.height > wall.top
                    sourceComponent: PhotoSetTile {
                        tile: place.record
                        onTapped: view.controller.open(place.index)
                    }
                }
            }
        }
        Loader {
            id: footer

            y: tiles.y + tiles.height
            width: parent.width
            active: view.refresh.footer !== null
            sourceComponent: LoadMoreFooter { footer: view.refresh.footer }
        }
    }
    RefreshFace { refresh: view.refresh; empty: view.controller.tilesHeight === 0 }
    Connections {
        target: view.refresh

        function onTopWanted() { wall.contentY = -wall.topMargin; }
    }
}

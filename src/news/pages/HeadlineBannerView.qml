pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.News

// The headlines with their pictures, one at a time; the last is followed by the first.
Item {
    id: view

    required property HeadlineBanner banner

    signal chosen(hotSpotRecord headline)

    width: 320
    height: banner.count > 0 ? 150 : 0
    visible: height > 0
    objectName: "headline banner"

    PathView {
        id: reel

        readonly property real span: view.banner.count * view.width

        anchors.fill: parent
        clip: true
        model: view.banner.headlines
        interactive: count > 1
        snapMode: PathView.SnapOneItem
        highlightRangeMode: PathView.StrictlyEnforceRange
        preferredHighlightBegin: 0.5
        preferredHighlightEnd: 0.5
        highlightMoveDuration: 350
        path: Path {
            startX: (view.width - reel.span) / 2
            startY: view.height / 2
            PathLine { x: (view.width + reel.span) / 2; y: view.height / 2 }
        }
        movementDirection: PathView.Positive
        onDraggingChanged: view.banner.hold(dragging)
        onCurrentIndexChanged: if (currentIndex >= 0) view.banner.current = currentIndex

        delegate: Picture {
            id: page

            required property hotSpotRecord record

            width: view.width
            height: view.height
            // The software renderer forgets the clip of a banner that is out of sight when a page is added to it.
            visible: Math.abs(x) < width
            address: record.hotSpotPhoto !== "" ? record.hotSpotPhoto : record.imageUrl
            objectName: "headline:" + record.newsTitle

            Rectangle {
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
                height: 56
                gradient: Gradient {
                    GradientStop { position: 0; color: "transparent" }
                    GradientStop { position: 1; color: "#b3000000" }
                }
            }
            PlainText {
                anchors { left: parent.left; leftMargin: 12; bottom: parent.bottom; bottomMargin: 9 }
                width: view.width - 36 - dots.width
                text: page.record.newsTitle
                maximumLineCount: 1
                elide: Text.ElideRight
                color: "white"
                font { pixelSize: 15; bold: true }
            }
            Rectangle {
                anchors { right: parent.right; top: parent.top; margins: 8 }
                width: 32
                height: 16
                radius: 2
                color: Colors.shade
                visible: page.record.isAds

                PlainText { anchors.centerIn: parent; text: "推广"; color: "white"; font.pixelSize: 10 }
            }
            Tappable {
                anchors.fill: parent
                enabled: !page.record.isAds || page.record.URL !== ""
                Accessible.name: page.record.newsTitle
                onTapped: view.chosen(page.record)
            }
        }
    }
    Row {
        id: dots

        anchors { right: parent.right; rightMargin: 12; bottom: parent.bottom; bottomMargin: 14 }
        spacing: 5
        visible: view.banner.count > 1

        Repeater {
            model: view.banner.count

            delegate: Rectangle {
                required property int index

                width: index === view.banner.current ? 12 : 6
                height: 6
                radius: 3
                color: index === view.banner.current ? "white" : "#99ffffff"

                Behavior on width {
                    NumberAnimation { duration: 150 }
                }
            }
        }
    }
    Connections {
        target: view.banner

        function onCurrentChanged() { reel.currentIndex = view.banner.current; }
    }
}

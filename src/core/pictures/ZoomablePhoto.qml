import QtQuick
import News.Kit
import News.Core

// One page of the pager: a picture to zoom, and its panel.
Item {
    id: page

    required property PicturePager pager
    required property pagerPicture picture
    property bool current: true
    property real zoom: 1
    // While two fingers hold the picture, nothing else may take them.
    readonly property bool pinched: pinch.active

    // The point under the fingers, or the middle, stays where it is.
    function zoomTo(scale: real, at: point) {
        const next = Math.max(1, Math.min(2, scale)), grown = next / zoom;
        const x = (flick.contentX + at.x) * grown - at.x, y = (flick.contentY + at.y) * grown - at.y;
        zoom = next;
        flick.contentX = Math.max(0, Math.min(x, flick.contentWidth - width));
        flick.contentY = Math.max(0, Math.min(y, flick.contentHeight - height));
        photo.didZoom(next);
    }

    clip: true
    onCurrentChanged: if (!current) zoomTo(1, Qt.point(0, 0))

    PhotoView {
        id: photo

        height: page.height
        title: page.picture.title
        onPutThekeyboard: page.pager.putThekeyboard()
        onHidenBar: page.pager.hidenBar()
        onZoomWanted: (scale, animated) => {
            zooming.stop();
            zooming.to = scale;
            if (animated) zooming.start();
            else page.zoomTo(scale, Qt.point(page.width / 2, page.height / 2));
        }
    }
    NumberAnimation {
        id: zooming

        target: stage; property: "wanted"; from: page.zoom; duration: 250; easing.type: Easing.OutCubic
    }
    Flickable {
        id: flick

        anchors.fill: parent
        contentWidth: width * page.zoom
        contentHeight: height * page.zoom
        interactive: page.zoom > 1 && !page.pinched
        boundsBehavior: Flickable.StopAtBounds

        Item {
            id: stage

            property real wanted: 1

            width: page.width
            height: page.height
            scale: page.zoom
            transformOrigin: Item.TopLeft
            onWantedChanged: page.zoomTo(wanted, Qt.point(page.width / 2, page.height / 2))

            Picture {
                anchors.fill: parent
                objectName: page.current ? "current picture" : ""
                address: page.picture.address
                fillMode: Image.PreserveAspectFit
                ground: "black"
                placeholder: Pictures.glyph(page.pager.placeholder)
            }
            PinchHandler {
                id: pinch

                property real before: 1

                target: null
                onActiveChanged: before = page.zoom
                onActiveScaleChanged: {
                    if (active) page.zoomTo(before * activeScale, page.mapFromItem(null, centroid.scenePosition));
                }
            }
            // A mouse has no two fingers.
            WheelHandler {
                target: null
                onWheel: event => {
                    const at = page.mapFromItem(stage, event.x, event.y);
                    page.zoomTo(page.zoom * (1 + event.angleDelta.y / 1200), at);
                }
            }
            TapHandler { onTapped: photo.tapGesture() }
        }
    }

    Item {
        x: photo.panel.x
        y: photo.panel.y
        width: photo.panel.width
        height: photo.panel.height
        visible: page.pager.captioned && opacity > 0
        opacity: page.pager.barsHidden ? 0 : 1

        Behavior on opacity {
            NumberAnimation { duration: 200 }
        }

        Rectangle { anchors.fill: parent; color: Colors.shade }
        PlainText {
            x: photo.titleLabel.x
            y: photo.titleLabel.y
            width: photo.titleLabel.width
            height: photo.titleLabel.height
            text: photo.title
            font.pixelSize: 20
            lineHeight: 24
            lineHeightMode: Text.FixedHeight
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
            color: "white"
        }
        Flickable {
            x: photo.contentText.x
            y: photo.contentText.y
            width: photo.contentText.width
            height: photo.contentText.height
            contentHeight: description.y + description.height
            interactive: contentHeight > height
            clip: true

            PlainText {
                id: counter

                x: 5
                y: 5
                text: page.picture.pageText
                font.pixelSize: 17
                onImplicitWidthChanged: description.forceLayout()
                color: "white"
            }
            // The first line begins behind the counter.
            PlainText {
                id: description

                x: 5
                y: 10
                width: parent.width - 10
                text: page.picture.content
                onLineLaidOut: line => {
                    if (line.number > 0) return;
                    line.x = counter.implicitWidth + 8;
                    line.width = width - line.x;
                }
                font.pixelSize: 12
                wrapMode: Text.Wrap
                color: "white"
                Component.onCompleted: forceLayout()
            }
        }
    }
}

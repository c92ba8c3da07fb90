import QtQuick
import News.Kit
import News.Core

// One page of the pager: a picture to zoom, and its panel.
Item {
    id: page

    required property PicturePager pager
    required property pagerPicture picture
    // Most of it is in sight.
    property bool current: true
    // The pager has come to rest on it.
    property bool displayed: true
    readonly property real zoom: photo.zoom
    // No drag counts while two fingers hold the picture, or while it stands still.
    readonly property bool keepsPage: pinch.active || photo.standsStill
    readonly property point centre: Qt.point(width / 2, height / 2)
    // Where on the page the picture's middle is.
    readonly property point middle: Qt.point(photo.reach.right - flick.contentX, photo.reach.bottom - flick.contentY)

    clip: true
    onCurrentChanged: if (!current) photo.reset()

    PhotoView {
        id: photo

        pager: page.pager
        size: Qt.size(page.width, page.height)
        title: page.picture.title
        onPutThekeyboard: page.pager.putThekeyboard()
        onHidenBar: page.pager.hidenBar()
        onMiddleMoved: middle => {
            flick.contentX = reach.right - middle.x;
            flick.contentY = reach.bottom - middle.y;
        }
        onZoomWanted: (scale, animated) => {
            zooming.stop();
            zooming.from = zoom;
            zooming.to = scale;
            if (animated) zooming.start();
            else zoomTo(scale, page.centre, page.middle);
        }
    }
    NumberAnimation {
        id: zooming

        target: stage; property: "wanted"; duration: 300; easing.type: Easing.OutCubic
    }
    // Its content is larger than the page by as much as the picture may move.
    Flickable {
        id: flick

        anchors.fill: parent
        contentWidth: width + photo.reach.width
        contentHeight: height + photo.reach.height
        interactive: page.zoom > 1 && !page.keepsPage
        boundsBehavior: Flickable.StopAtBounds

        Item {
            id: stage

            property real wanted: 1

            x: photo.reach.right - width / 2
            y: photo.reach.bottom - height / 2
            width: page.width
            height: page.height
            scale: page.zoom
            onWantedChanged: photo.zoomTo(wanted, page.centre, page.middle)

            Picture {
                id: image

                readonly property size room: page.pager.roomFor(page.picture, photo.size)
                readonly property bool answered: page.pager.fetchesOnDisplay && page.displayed && !fetching

                anchors.centerIn: parent
                width: room.width
                height: room.height
                objectName: page.current ? "current picture" : ""
                address: page.picture.address
                path: page.picture.path
                fetches: page.displayed || !page.pager.fetchesOnDisplay
                fillMode: Image.PreserveAspectFit
                density: 3
                ground: "black"
                ink: Colors.signOnBlack
                placeholder: answered || page.pager.placeholder === "" ? "" : Pictures.glyph(page.pager.placeholder)
                onFailedChanged: if (failed && path !== "") page.pager.unreadable(path)
            }
        }
        Item {
            width: flick.contentWidth
            height: flick.contentHeight

            PinchHandler {
                id: pinch

                property real before: 1

                target: null
                onActiveChanged: {
                    zooming.stop();
                    if (active) before = page.zoom;
                    else photo.pinchEnded(before);
                }
                onActiveScaleChanged: {
                    const at = page.mapFromItem(null, centroid.scenePosition);
                    if (active) photo.pinchTo(before * activeScale, at, page.middle);
                }
            }
            // A mouse has no two fingers.
            WheelHandler {
                target: null
                onWheel: event => {
                    zooming.stop();
                    const at = page.mapFromItem(parent, event.x, event.y);
                    photo.turnWheel(event.angleDelta.y / 120, at, page.middle);
                }
            }
            TapHandler { onTapped: photo.tapGesture() }
        }
    }
    LoadingSign {
        anchors.fill: parent
        objectName: "picture on its way"
        text: page.pager.loadingText
        patience: text === "" ? 0 : 200
        shown: text === "" ? page.pager.fetchesOnDisplay && image.fetching : !image.loaded && !image.failed
    }
    PhotoCaption {
        visible: page.pager.captioned && opacity > 0
        photo: photo
        picture: page.picture
        shown: !page.pager.barsHidden
    }
}

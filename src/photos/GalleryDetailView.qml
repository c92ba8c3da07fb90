import QtQuick
import News.Core
import News.Photos

Item {
    id: view

    required property GalleryDetailViewController controller
    readonly property bool failed: controller.face === GalleryDetailViewController.Failed

    objectName: "photo set"

    Connections {
        target: Logins
        enabled: view.failed

        function onFollowed() { view.controller.loadPages(); }
    }
    PicturePagerView {
        anchors.fill: parent
        pager: view.controller.carousel
        lastPage: RecommendedSets {
            anchors.fill: parent
            controller: view.controller
        }
    }
    // The sad face leaves the middle of the screen to the toast that tells its cause.
    NamedPicture {
        anchors { centerIn: parent; verticalCenterOffset: view.failed ? -100 : 0 }
        width: 128
        height: 128
        objectName: view.failed ? "sad face" : "photo set on its way"
        visible: view.controller.face !== GalleryDetailViewController.Pages
        name: view.failed ? "galleryCryFace" : "hotSpot_default"
    }
    Item {
        anchors.fill: parent
        visible: opacity > 0
        opacity: view.controller.carousel.barsHidden ? 0 : 1

        Behavior on opacity {
            NumberAnimation { duration: 200 }
        }

        GalleryTopBar { controller: view.controller }
        GalleryBottomBar { anchors.bottom: parent.bottom; controller: view.controller }
    }
}

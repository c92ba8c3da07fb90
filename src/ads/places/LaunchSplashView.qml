pragma ComponentBehavior: Bound

import QtQuick
import News.Core
import News.Ads

// Stands in the app's first frame: the advertisement's items are made only when there is one.
Rectangle {
    id: view

    required property LaunchSplash controller

    color: "red"
    objectName: "start cover"

    LaunchPicture {
        anchors.fill: parent
        source: view.controller.startPicture
    }
    Repeater {
        model: view.controller.showing ? 1 : 0
        delegate: LaunchPoster {
            width: view.width
            height: view.height
            splash: view.controller
        }
    }
}

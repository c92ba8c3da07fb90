pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

Item {
    id: carrier

    required property HudList huds

    Repeater {
        model: carrier.huds

        delegate: Loader {
            required property Hud hud

            anchors.fill: parent
            visible: hud.inSight
            Component.onCompleted: setSource("qrc:/qml/" + (hud.view || "News/Kit/HudBox.qml"), { hud })
        }
    }
}

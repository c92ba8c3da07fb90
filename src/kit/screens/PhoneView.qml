import QtQuick
import News.Kit

Rectangle {
    id: view

    required property PhoneWindow phone

    color: "white"

    ViewHost {
        anchors.fill: parent
        controller: view.phone.root
    }
    ChildLayer {
        screens: view.phone.overlays
    }
    PhoneServicesLayer {
        anchors.fill: parent
    }
    HudLayer {
        anchors.fill: parent
        huds: view.phone.huds
    }
    AlertLayer {
        anchors.fill: parent
        alerts: view.phone.alerts
    }
}

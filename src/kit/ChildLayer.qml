pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

// Shows the screens that a screen or the window carries over its own view.
Item {
    id: carrier

    required property ScreenList screens

    objectName: "children"
    anchors.fill: parent

    Repeater {
        model: carrier.screens

        delegate: ViewHost {
            id: place

            required property ViewController screen
            required property int entering
            required property int leaving

            readonly property rect frame: screen ? screen.frame : Qt.rect(0, 0, 0, 0)
            readonly property bool fills: frame.width <= 0
            property real shift: 0

            controller: screen
            visible: screen && !screen.hidden
            x: (fills ? 0 : frame.x) + shift * carrier.width
            y: fills ? 0 : frame.y
            width: fills ? carrier.width : frame.width
            height: fills ? carrier.height : frame.height

            onLeavingChanged: {
                if (leaving === ScreenList.FromRight) shift = 1;
                if (leaving === ScreenList.Fade) opacity = 0;
            }
            Component.onCompleted: {
                if (entering === ScreenList.FromRight) slideIn.start();
                if (entering === ScreenList.Fade) fadeIn.start();
            }

            Behavior on shift {
                enabled: place.leaving !== ScreenList.None
                NumberAnimation { duration: 500; easing.type: Easing.InOutQuad }
            }
            Behavior on opacity {
                enabled: place.leaving !== ScreenList.None
                NumberAnimation { duration: 500 }
            }
            NumberAnimation {
                id: slideIn

                target: place; property: "shift"; from: 1; to: 0; duration: 500; easing.type: Easing.InOutQuad
            }
            NumberAnimation { id: fadeIn; target: place; property: "opacity"; from: 0; to: 1; duration: 500 }
        }
    }
}
